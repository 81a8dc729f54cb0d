import { useState } from 'react';

import { CenterModal } from '@/ui/modals/CenterModal';

import { FilterHelpSheet } from './FilterHelpSheet';
import type { FilterHelp } from './helpTexts';

/**
 * Returns the props for the title of a section, and a dialog that explains the section. The user opens the dialog with
 * the question mark beside the title.
 */
export function useHeadingWithHelp(title: string, help: FilterHelp | undefined) {
  const [isShown, setIsShown] = useState(false);
  const close = () => setIsShown(false);
  return {
    heading: { text: title, isQuestionMark: Boolean(help), handleQuestionPress: () => setIsShown(true) },
    sheet: help && (
      <CenterModal isShow={isShown} handleClose={close}>
        <FilterHelpSheet title={title} help={help} handleClose={close} />
      </CenterModal>
    ),
  };
}

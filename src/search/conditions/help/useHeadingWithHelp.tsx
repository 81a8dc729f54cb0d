import { useState } from 'react';

import { CenterModal } from '@/ui/modals/CenterModal';

import { FilterHelpSheet } from './FilterHelpSheet';
import type { FilterHelp } from './helpTexts';

/**
 * For a section that has an explanation. Returns the props for its title, and the dialog with the explanation. A
 * question mark beside the title opens the dialog.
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

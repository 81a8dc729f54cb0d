import { useState } from 'react';

import { CenterModal } from '@/ui/modals/CenterModal';

import { FilterHelpSheet } from './FilterHelpSheet';
import type { FilterHelp } from './helpTexts';

/**
 * Explains a section of a filter. Returns the props for the section's title, and a dialog with the explanation. The
 * dialog opens when the user presses the question mark beside the title. Without `help`, there is neither.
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

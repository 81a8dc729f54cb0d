import { useState } from 'react';

import { CenterModal } from '@/ui/modals/CenterModal';

import { FilterHelpSheet } from './FilterHelpSheet';
import type { FilterHelp } from './helpTexts';

/** The question mark of a section's title, and the sheet that it opens. Without a help there is neither. */
export function useFilterHelp(help: FilterHelp | undefined) {
  const [isShown, setIsShown] = useState(false);
  const close = () => setIsShown(false);
  return {
    question: { isQuestionMark: Boolean(help), handleQuestionPress: () => setIsShown(true) },
    sheet: help && (
      <CenterModal isShow={isShown} handleClose={close}>
        <FilterHelpSheet help={help} handleClose={close} />
      </CenterModal>
    ),
  };
}

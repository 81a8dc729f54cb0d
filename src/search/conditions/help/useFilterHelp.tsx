import { useState } from 'react';

import { CenterModal } from '@/ui/modals/CenterModal';

import { FilterHelpSheet } from './FilterHelpSheet';
import type { FilterHelp } from './helpTexts';

/** A section's title with its question mark, and the sheet that this opens. Without a help there is neither. */
export function useFilterHelp(title: string, help: FilterHelp | undefined) {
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

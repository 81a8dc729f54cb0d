import { useState } from 'react';

/** The dialog that a row of a sheet leads to. It opens only when the sheet has gone: phones show one modal at a time. */
export function useFollowUp<Dialog extends string>(closeSheet: () => void) {
  const [chosen, setChosen] = useState<Dialog>();
  const [shown, setShown] = useState<Dialog>();
  return {
    shown,
    choose(dialog: Dialog): void {
      setChosen(dialog);
      closeSheet();
    },
    /** For the sheet's `handleNextModalShow`. Tells which dialog is due. */
    showChosen(): Dialog | undefined {
      setShown(chosen);
      setChosen(undefined);
      return chosen;
    },
    close: () => setShown(undefined),
  };
}

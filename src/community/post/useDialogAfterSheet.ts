import { useState } from 'react';

/** Opens a dialog after a tap in an `ActionSheet`. Phones can't show both at once, so the sheet closes first. */
export function useDialogAfterSheet<Dialog extends string>(closeSheet: () => void) {
  /** The dialog that opens when the sheet has closed. */
  const [chosenDialog, setChosenDialog] = useState<Dialog>();
  const [shownDialog, setShownDialog] = useState<Dialog>();
  return {
    shownDialog,
    /** Call this when the user taps a row. */
    closeSheetAndOpen(dialog: Dialog): void {
      setChosenDialog(dialog);
      closeSheet();
    },
    /**
     * Pass this to the sheet as `handleNextModalShow`, which runs when the sheet has closed. Returns the chosen dialog,
     * or undefined if the user has chosen none.
     */
    openChosenDialog(): Dialog | undefined {
      setShownDialog(chosenDialog);
      setChosenDialog(undefined);
      return chosenDialog;
    },
    closeDialog: () => setShownDialog(undefined),
  };
}

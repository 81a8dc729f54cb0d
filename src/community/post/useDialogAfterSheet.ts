import { useState } from 'react';

/** For an `ActionSheet` whose rows open dialogs. Phones can't show both at once, so the sheet has to close first. */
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
     * Pass this to the sheet as `handleNextModalShow`. Returns the dialog that it opens, or undefined if the user has
     * closed the sheet without a choice.
     */
    openChosenDialog(): Dialog | undefined {
      setShownDialog(chosenDialog);
      setChosenDialog(undefined);
      return chosenDialog;
    },
    closeDialog: () => setShownDialog(undefined),
  };
}

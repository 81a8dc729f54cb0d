import { useState } from 'react';

/**
 * For an `ActionSheet` whose rows open dialogs. Phones show only one modal at a time, so the dialog opens after the
 * sheet has closed. Pass `openChosenDialog` to the sheet as `handleNextModalShow`.
 */
export function useDialogAfterSheet<Dialog extends string>(closeSheet: () => void) {
  const [chosenDialog, setChosenDialog] = useState<Dialog>();
  const [shownDialog, setShownDialog] = useState<Dialog>();
  return {
    shownDialog,
    closeSheetAndOpen(dialog: Dialog): void {
      setChosenDialog(dialog);
      closeSheet();
    },
    /** Returns the dialog that it opens, or undefined if the user has closed the sheet without a choice. */
    openChosenDialog(): Dialog | undefined {
      setShownDialog(chosenDialog);
      setChosenDialog(undefined);
      return chosenDialog;
    },
    closeDialog: () => setShownDialog(undefined),
  };
}

import { useState } from 'react';
import { Keyboard } from 'react-native';

/** A sheet or a dialog of the editor. `frame` is for its `BottomPopup` or `CenterModal`. */
export function useSheet() {
  const [isShow, setIsShow] = useState(false);
  const close = () => setIsShow(false);

  function open(): void {
    // It would come back over the form when the sheet closes.
    Keyboard.dismiss();
    setIsShow(true);
  }

  return { open, close, modalProps: { isShow, handleClose: close } };
}

export type Sheet = ReturnType<typeof useSheet>;

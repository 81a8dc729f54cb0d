import { BackHandler, type NativeEventSubscription } from 'react-native';

type KeyHandler = {
  /** Returns true if it has handled the key. Otherwise the next handler is called. */
  handle: () => boolean;
  /** True for a layer above the screens, such as a dialog. */
  isAbove: boolean;
};

/** The handlers of Android's back key. The last one is called first. */
let handlers: KeyHandler[] = [];
let listener: NativeEventSubscription | undefined;

/** Calls the handlers one after the other, until one of them has handled the key. Returns false if none has. */
const handlePress = () => handlers.findLast(({ handle }) => handle()) !== undefined;

/**
 * Adds a handler for Android's back key. Returns a function that removes the handler. Set `isAbove` for a layer
 * above the screens, such as a dialog.
 */
export function addBackKeyHandler(handle: () => boolean, { isAbove = false } = {}): () => void {
  const handler = { handle, isAbove };
  // `handlePress` begins with the last handler. So those of layers above the screens go to the end of the list.
  handlers = [...handlers, handler].sort((a, b) => Number(a.isAbove) - Number(b.isAbove));
  // The system calls the newest listener first, and React Navigation may have added one meanwhile. So add `handlePress`
  // again, as the newest.
  listener?.remove();
  listener = BackHandler.addEventListener('hardwareBackPress', handlePress);
  return () => {
    handlers = handlers.filter((other) => other !== handler);
  };
}

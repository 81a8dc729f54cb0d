import { BackHandler, type NativeEventSubscription } from 'react-native';

/**
 * `handle` returns true if it has handled the key. `isAbove` is true for a layer above the screens, such as a dialog.
 */
type KeyHandler = { handle: () => boolean; isAbove: boolean };

/** The handlers of Android's back key. The last one is called first. */
let handlers: KeyHandler[] = [];
let listener: NativeEventSubscription | undefined;

const handlePress = () => handlers.findLast(({ handle }) => handle()) !== undefined;

/**
 * Adds a handler for Android's back key, and returns a function that removes it. The newest handler is called first,
 * but those with `isAbove` come before all others. If a handler returns false, the next one is called.
 */
export function addBackKeyHandler(handle: () => boolean, { isAbove = false } = {}): () => void {
  const handler = { handle, isAbove };
  handlers = [...handlers, handler].sort((a, b) => Number(a.isAbove) - Number(b.isAbove));
  // The system calls the newest listener first. React Navigation may have added one since, so add this one again.
  listener?.remove();
  listener = BackHandler.addEventListener('hardwareBackPress', handlePress);
  return () => {
    handlers = handlers.filter((other) => other !== handler);
  };
}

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

/** Adds a handler for Android's back key. Returns a function that removes the handler. */
export function addBackKeyHandler(handle: () => boolean, { isAbove = false } = {}): () => void {
  const handler = { handle, isAbove };
  // The last handler is called first: the newest one, unless there is a layer above the screens.
  handlers = [...handlers, handler].sort((a, b) => Number(a.isAbove) - Number(b.isAbove));
  // The system calls the newest listener first. React Navigation may have added a listener after `handlePress`, so add
  // `handlePress` again.
  listener?.remove();
  listener = BackHandler.addEventListener('hardwareBackPress', handlePress);
  return () => {
    handlers = handlers.filter((other) => other !== handler);
  };
}

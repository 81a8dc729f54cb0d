import { storage } from '@/core/state/storage';

// With these functions, the popups of the home screen store the user's answers on the device. So a popup that the user
// has answered doesn't open again too soon.

/** Milliseconds in one day. */
export const DAY = 24 * 60 * 60 * 1000;

/** Reads a text that `writeStoredValue` has stored, and passes it to `onRead`. The text is null if there is none. */
export function readStoredValue(key: string, onRead: (text: string | null) => void): void {
  void storage.getItem(key).then(onRead);
}

/** Stores the text on the device. If `text` is null, this removes the stored text. */
export function writeStoredValue(key: string, text: string | null): void {
  void (text === null ? storage.removeItem(key) : storage.setItem(key, text));
}

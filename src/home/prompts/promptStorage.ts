import { storage } from '@/core/state/storage';

// The popups of the home screen store the user's answers on the device with these functions. So they don't open too
// often.

/** Milliseconds in one day. */
export const DAY = 24 * 60 * 60 * 1000;

export function readStoredValue(key: string, onRead: (text: string | null) => void): void {
  void storage.getItem(key).then(onRead);
}

/** Stores the text on the device. If `text` is null, this removes the stored text. */
export function writeStoredValue(key: string, text: string | null): void {
  void (text === null ? storage.removeItem(key) : storage.setItem(key, text));
}

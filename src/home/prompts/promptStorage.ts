import { storage } from '@/core/state/storage';

// What the home's prompts keep on the device.

export const DAY = 24 * 60 * 60 * 1000;

export function readStoredValue(key: string, onRead: (text: string | null) => void): void {
  void storage.getItem(key).then(onRead);
}

/** `null` removes the note. */
export function writeStoredValue(key: string, text: string | null): void {
  void (text === null ? storage.removeItem(key) : storage.setItem(key, text));
}

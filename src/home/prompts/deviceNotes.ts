import { storage } from '@/core/state/storage';

// What the home's prompts keep on the device. None of them is worth an error: where a note cannot be read
// its prompt stays away, and where one cannot be written the prompt comes again.

export const DAY = 24 * 60 * 60 * 1000;

const ignore = () => undefined;

export function readNote(key: string, onRead: (text: string | null) => void): void {
  storage.getItem(key).then(onRead, ignore);
}

/** `null` removes the note. */
export function writeNote(key: string, text: string | null): void {
  (text === null ? storage.removeItem(key) : storage.setItem(key, text)).catch(ignore);
}

import { useEffect, useEffectEvent, useLayoutEffect, useRef, type RefObject } from 'react';
import type { ViewInstance } from 'react-native';

import { isWeb } from '@/core/config/platformFlags';

/** How a field takes its text. What a key adds is kept as it is, or refused. Only what is pasted is read. */
export type Reading = {
  maxLength: number;
  /** The typed text without what does not belong in the field. */
  keep: (text: string) => string;
  /** What the field makes of a text into which something was pasted. */
  read: (text: string, before: string) => string;
};

/**
 * No event of a phone says whether a text was typed, pasted or filled in by the system. But a key adds one letter, or
 * two where it takes the end of a Korean syllable along: "간" and "ㅏ" make "가나". Whatever adds more was pasted.
 */
const LONGEST_KEY = 2;

export const toDigits = (text: string) => text.normalize('NFKC').replace(/\D/g, '');

/** What a change has put behind a text, before it, or in the place of a part of it. */
export function findAdded(text: string, before: string): string {
  if (text.startsWith(before)) return text.slice(before.length);
  if (text.endsWith(before)) return text.slice(0, -before.length);
  let start = 0;
  while (text[start] === before[start]) start += 1;
  let end = 0;
  const shared = Math.min(text.length, before.length) - start;
  while (end < shared && text.at(-1 - end) === before.at(-1 - end)) end += 1;
  return text.slice(start, text.length - end);
}

/** What was put beside a text that still stands there, or into it. */
export function findInserted(text: string, before: string): string {
  const added = findAdded(text, before);
  return text.length === before.length + added.length ? added : '';
}

function isTyped(text: string, before: string): boolean {
  const added = findAdded(text, before);
  return added.length <= LONGEST_KEY && !/\d[가-힣]/.test(added);
}

/** What a field holds after a change. A full one takes no more, in its middle either. */
export function takeText(text: string, before: string, { maxLength, keep, read }: Reading): string {
  const isKey = isTyped(text, before);
  const taken = isKey ? keep(text) : read(text, before);
  if (taken.length <= maxLength) return taken;
  return isKey || before.length >= maxLength ? before : taken.slice(0, maxLength);
}

/**
 * Where the caret stands before what was behind it, of which a full field may have dropped the blanks. A Backspace
 * behind a comma would delete nothing.
 */
function findCaret(taken: string, behind: string): number {
  const { length } = taken.endsWith(behind) ? behind : behind.replace(/\s/g, '');
  const caret = Math.max(taken.length - length, 0);
  return taken[caret - 1] === ',' ? caret - 1 : caret;
}

/** Browsers put the caret behind a text that they are given. Phones leave it where it was. */
function keepCaret(field: HTMLInputElement): void {
  const { value, selectionEnd } = field;
  // That of an address is not told.
  if (selectionEnd === null) return;
  queueMicrotask(() => {
    const caret = findCaret(field.value, value.slice(selectionEnd));
    field.setSelectionRange(caret, caret);
  });
}

/**
 * Lets a browser write at once what the field takes, so that its caret and what it can undo stay right. Where a keyboard
 * composes, and in an address, whose caret is not told, the text is put right afterwards.
 */
function writeTaken(event: InputEvent, reading: Reading): void {
  const { data, inputType } = event;
  const isBack = inputType === 'deleteContentBackward';
  const isForward = inputType === 'deleteContentForward';
  if (!(data || isBack || isForward)) return;

  const field = event.target as HTMLInputElement;
  const { value: text, selectionStart, selectionEnd } = field;
  const isCaret = selectionStart === selectionEnd;
  const start = Math.max((selectionStart ?? 0) - Number(isBack && isCaret), 0);
  const end = (selectionEnd ?? 0) + Number(isForward && isCaret);
  const changed = text.slice(0, start) + (data ?? '') + text.slice(end);
  const taken = takeText(changed, text, reading);
  const isRefused = taken === text;
  if (taken === changed || !event.cancelable || (selectionStart === null && !isRefused)) return;

  event.preventDefault();
  if (isRefused) {
    // A comma comes back: the key that would delete it goes past it. So does what repeats the selected text.
    const isRepeated = !isCaret && reading.read(changed, '') === text;
    if (!data || isRepeated) field.setSelectionRange(isBack ? start : end, isBack ? start : end);
    return;
  }
  field.select();
  document.execCommand('insertText', false, taken);
  if (!isTyped(changed, text)) return;
  const caret = findCaret(taken, text.slice(end));
  field.setSelectionRange(caret, caret);
}

/** The selection that each text of a field had when it was changed. */
type Selections = Map<string, [start: number, end: number]>;

/** Gives the `onChangeText` of the field in `box`, which calls that of its form with what the field takes. */
export function useReading(
  box: RefObject<ViewInstance | null>,
  value: string,
  reading: Reading | undefined,
  onChangeText: ((text: string) => void) | undefined,
) {
  // A phone's keys may come faster than they are rendered.
  const latest = useRef(value);
  useLayoutEffect(() => void (latest.current = value), [value]);

  const write = useEffectEvent((event: InputEvent, selections: Selections) => {
    if (!reading) return;
    const { value: text, selectionStart, selectionEnd } = event.target as HTMLInputElement;
    if (selectionStart !== null) selections.set(text, [selectionStart, selectionEnd!]);
    writeTaken(event, reading);
  });
  useEffect(() => {
    if (!isWeb) return;
    const element = box.current as unknown as HTMLElement | null;
    const selections: Selections = new Map();
    let isWriting = false;
    const listener = (event: InputEvent) => {
      // Safari tells also of what is written in place of the keys.
      if (isWriting) return;
      isWriting = true;
      write(event, selections);
      isWriting = false;
    };
    // An undo selects all that `writeTaken` has written over, and the next key would replace it.
    const restore = (event: Event) => {
      const field = event.target as HTMLInputElement;
      const selection = selections.get(field.value);
      const { inputType } = event as InputEvent;
      if (!selection || !/^history/.test(inputType)) return;
      if (inputType === 'historyUndo') field.setSelectionRange(...selection);
      latest.current = field.value; // It is no paste.
    };
    element?.addEventListener('beforeinput', listener);
    element?.addEventListener('input', restore);
    return () => {
      element?.removeEventListener('beforeinput', listener);
      element?.removeEventListener('input', restore);
    };
  }, [box]);

  if (!reading) return onChangeText;

  return (text: string) => {
    const before = latest.current;
    const taken = takeText(text, before, reading);
    const isRefused = taken === before;
    if (isWeb && taken !== text && (isRefused || isTyped(text, before)))
      keepCaret((box.current as unknown as HTMLElement).querySelector('input')!);
    if (isRefused && taken === value) return;
    latest.current = taken;
    onChangeText?.(taken);
  };
}

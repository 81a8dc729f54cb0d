import { focusManager } from '@tanstack/react-query';
import { useSyncExternalStore } from 'react';

import { getElapsedTime } from '@/core/format';

import { makeTranslationSafe } from './makeTranslationSafe';

const subscribeToForeground = (onForeground: () => void) => focusManager.subscribe(onForeground);

type Props = { since: string | null | undefined };

/** Returns a text such as "5시간 전" ("5 hours ago"). It is updated when the app returns to the foreground. */
export function useElapsedTimeText(time: Props['since']): string {
  const getText = () => (time ? getElapsedTime(time) : '');
  return useSyncExternalStore(subscribeToForeground, getText, getText);
}

/** Shows the text of `useElapsedTimeText`. Use this component inside a `Typography` text. */
export const ElapsedTime = ({ since }: Props) => makeTranslationSafe(<>{useElapsedTimeText(since)}</>);

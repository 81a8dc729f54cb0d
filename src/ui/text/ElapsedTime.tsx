import { focusManager } from '@tanstack/react-query';
import { useSyncExternalStore } from 'react';

import { getElapsedTime } from '@/core/format';

import { makeTranslationSafe } from './makeTranslationSafe';

const subscribeToForeground = (onForeground: () => void) => focusManager.subscribe(onForeground);

type Props = { since: string | null | undefined };

/** Returns a text such as "5시간 전", which is updated when the app returns to the foreground. Empty without a time. */
export function useElapsedTime(time: Props['since']): string {
  const getText = () => (time ? getElapsedTime(time) : '');
  return useSyncExternalStore(subscribeToForeground, getText, getText);
}

/** The same as a component, for use inside a `Typography` text. */
export const ElapsedTime = ({ since }: Props) => makeTranslationSafe(<>{useElapsedTime(since)}</>);

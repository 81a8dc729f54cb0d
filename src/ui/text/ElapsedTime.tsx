import { focusManager } from '@tanstack/react-query';
import { useSyncExternalStore } from 'react';

import { getElapsedTime } from '@/core/format';

import { makeTranslationSafe } from './makeTranslationSafe';

const watchReturns = (onReturn: () => void) => focusManager.subscribe(onReturn);

type Props = { since: string | null | undefined };

/** "5시간 전", counted anew whenever the app or a screen comes back to the front. Empty without a time. */
export function useElapsedTime(time: Props['since']): string {
  const read = () => (time ? getElapsedTime(time) : '');
  return useSyncExternalStore(watchReturns, read, read);
}

/** Stands in a text. */
export const ElapsedTime = ({ since }: Props) => makeTranslationSafe(<>{useElapsedTime(since)}</>);

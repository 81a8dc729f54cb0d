import { useMutation } from '@tanstack/react-query';

import { MY_POINT } from '@/core/api/apiPaths';
import { nowOrNever, queryClient } from '@/core/api/query';
import { memoryOf, sendOnce, type Unconfirmed } from '@/core/api/sending';

import { postMyRunPoint } from './attendanceApi';
import { readAccount, type Account } from './attendanceQueries';
import { findWin, readWin, type Win } from './playOutcome';

const memory = memoryOf<Unconfirmed<Account, Account, Win>>('roulettePlay');

/** An earlier play may have been carried out. The next press looks for its prize before anything else. */
export const hasOpenPlay = () => Boolean(memory.read());

/** `account` is that right before. Without `maySendAgain` an open play is only looked for. */
type Play = { account: Account; maySendAgain: boolean };

export const playOnce = ({ account, maySendAgain }: Play): Promise<Win> =>
  sendOnce({
    body: account,
    readBefore: () => Promise.resolve(account),
    request: async ({ balance }) => readWin(await postMyRunPoint(), balance),
    find: async (_, before) => findWin(before, await readAccount()),
    memory,
    maySendAgain,
  });

export const useMutateRun = () =>
  useMutation({
    mutationFn: playOnce,
    onSettled: () => void queryClient.invalidateQueries({ queryKey: [MY_POINT] }),
    ...nowOrNever,
  });

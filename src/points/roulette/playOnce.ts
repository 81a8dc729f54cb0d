import { useMutation } from '@tanstack/react-query';

import { MY_POINT } from '@/core/api/apiPaths';
import { queryClient } from '@/core/api/query';
import { isUnconfirmed, sendOnce } from '@/core/api/sending';

import { postMyRunPoint } from './attendanceApi';
import { readAccount, type Account } from './attendanceQueries';
import { findWin, readWin, type Win } from './playOutcome';

const thing = 'play of the roulette';

/** An earlier play may have been carried out. The next press looks for its prize before anything else. */
export const hasOpenPlay = () => isUnconfirmed(thing);

/** `account` is that right before. Without `maySendAgain` an open play is only looked for. */
type Play = { account: Account; maySendAgain: boolean };

export const playOnce = ({ account, maySendAgain }: Play): Promise<Win> =>
  sendOnce({
    thing,
    body: null,
    readBefore: () => Promise.resolve(account),
    request: async () => readWin(await postMyRunPoint(), account.balance),
    find: async (_, before) => findWin(before, await readAccount()),
    maySendAgain,
    isPaid: true,
  });

export const useMutateRun = () =>
  useMutation({
    mutationFn: playOnce,
    onSettled: () => void queryClient.invalidateQueries({ queryKey: [MY_POINT] }),
  });

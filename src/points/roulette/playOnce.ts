import { MY_POINT } from '@/core/api/apiPaths';
import { queryClient } from '@/core/api/query';
import { markOnDevice, sendOnce } from '@/core/api/sending';

import { postMyRunPoint } from './attendanceApi';
import { readAccount, type Account } from './attendanceQueries';
import { findWin, readWin, type Win } from './playOutcome';

const openPlay = () => markOnDevice<Account>('roulette');

/**
 * The prize of an earlier play whose answer got lost. Where there is none, another play may begin. Rejects when the
 * account that tells of it can't be read.
 */
export async function findLostWin(): Promise<Win | undefined> {
  const mark = await openPlay().read();
  const win = mark?.before && findWin(mark.before, await readAccount());
  if (win) await openPlay().write(null);
  return win;
}

/** `account` is that right before. */
export function playOnce(account: Account): Promise<Win> {
  // Without its history an account tells nothing of the play.
  const known = () => (account.rows ? account : undefined);
  return sendOnce({
    request: async () => readWin(await postMyRunPoint(), account.balance),
    before: { known, read: async () => known(), renew: () => undefined },
    findNewer: async (before) => findWin(before, await readAccount()),
    // `findLostWin` has asked about an earlier one.
    mark: { ...openPlay(), read: () => null },
  }).finally(() => void queryClient.invalidateQueries({ queryKey: [MY_POINT] }));
}

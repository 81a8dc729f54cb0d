import { addLedgerEntry } from '@service/points/ledger';
import { runService } from '@test/service';
import { signInAs } from '@test/signInAs';

import {
  changePointToProduct,
  fetchPoint,
  fetchPointList,
  fetchPointStore,
  fetchPointStoreDetail,
} from './pointApi';
import { fetchMyRun, postMyRunPoint } from './roulette/attendanceApi';

const service = runService();

async function readHistory(lastId?: number): Promise<number[]> {
  const page = await fetchPointList({ lastId });
  const amounts = page.result.items.map(({ value }) => Number(value.replace(/[,P]/g, '')));
  return page.lastId === undefined ? amounts : [...amounts, ...(await readHistory(page.lastId))];
}

test('balance and history agree after a purchase, a free play and a paid one', async () => {
  signInAs(1);
  await changePointToProduct(701);
  const [free, paid] = [await postMyRunPoint(), await postMyRunPoint()].map(({ data }) => data?.data);
  expect([free, paid].map((play) => play?.roulette_info?.is_first)).toEqual(['Y', 'N']);

  const history = await readHistory();
  expect(history).toHaveLength(79 + 4);
  expect(history.slice(0, 4)).toEqual([paid?.point_info?.amount, -100, free?.point_info?.amount, -1500]);
  const sum = history.reduce((total, amount) => total + amount);
  expect((await fetchPoint()).balance).toBe(sum);
});

test('each tenth day of attendance earns one boost', async () => {
  signInAs(30);
  await postMyRunPoint();
  const { attendance_info } = await fetchMyRun();
  expect(attendance_info).toMatchObject({ acc_count: 50, is_today_done: 'Y', is_boost: 'Y' });
  expect((await postMyRunPoint()).data?.data?.point_info?.point_mode).toBe('BOOST');
  expect((await fetchMyRun()).attendance_info).toMatchObject({ acc_count: 50, is_boost: 'N' });
});

test('nobody spends more than they have, and stock runs out', async () => {
  signInAs(5);
  await expect(changePointToProduct(710)).rejects.toMatchObject({
    response: { data: { error: { code: 40901 } } },
  });
  await expect(postMyRunPoint()).rejects.toMatchObject({ response: { data: { error_code: 203 } } });
  expect((await fetchPoint()).balance).toBe(70);

  addLedgerEntry(service.current, 5, 'monthlyReward', { amount: 100_000 });
  await changePointToProduct(720);
  await expect(fetchPointStoreDetail(720)).rejects.toMatchObject({ response: { status: 409 } });
  expect((await fetchPointStore()).at(-1)).toMatchObject({ id: 720, isSoldOut: 'Y' });
});

test('nothing is sent without an id, and a cursor of 0 is sent', async () => {
  signInAs(1);
  service.current.requests.length = 0;
  await Promise.all([fetchPointStoreDetail(undefined), changePointToProduct(undefined)]);
  await fetchPointList({ lastId: 0 });
  expect(service.current.requests.map(({ url }) => url.search)).toEqual(['?lastId=0']);
});

/*
 * Checks the car lists of members and guests through the app's own API client: the bookmark limit,
 * the switch to viewed cars, the filtering of a guest's ids and the order of similar cars. The
 * lists are mostly reduced to grade ids, so that one comparison covers both content and order.
 */
import { apiClient } from '@/core/api/http';
import { runService } from '@test/service';
import { signInAs } from '@test/signInAs';

import { findCar } from '../cars/catalogue';
import type { toCarListItem } from '../cars/listItem';

runService();

type Item = ReturnType<typeof toCarListItem>;

const fetchList = async (path: string) => (await apiClient.get<{ data: Item[] }>(path)).data.data;
const idsOf = (list: Item[]) => list.map((car) => car.id_cargrade);
const setBookmark = (id: number, is_push: boolean) => apiClient.post(`v7/car/grade/push/${id}`, { is_push });

async function fetchInterest() {
  const { data } = await apiClient.get<{ interest: { type: string; list: Item[] } }>(
    'v7.1/user/car/interest',
  );
  return [data.interest.type, ...idsOf(data.interest.list)];
}

test('a member can have five bookmarks at most, and sees the viewed cars if there are none', async () => {
  signInAs(1);
  await setBookmark(1001, true);
  await setBookmark(1002, true);
  await expect(setBookmark(1003, true)).rejects.toMatchObject({ response: { status: 409 } });
  // The refused car 1003 has left no trace, the newest bookmark comes first, and the preview stops
  // at three cars.
  expect(await fetchInterest()).toEqual(['BOOKMARK', 1002, 1001, 1029]);

  for (const id of idsOf(await fetchList('v7.1/user/car/bookmark'))) await setBookmark(id, false);
  expect(await fetchInterest()).toEqual(['RECENT_VIEW', 1223, 1029, 1001]);
});

test("a guest's cars are listed in the requested order, without duplicates and unknown cars", async () => {
  expect(idsOf(await fetchList('v7.1/guest/car/recent-view?grades=1223,7,1001,1223'))).toEqual([1223, 1001]);
});

test('similar cars are of other models, each once, the nearest price first', async () => {
  const { model, grade } = findCar(1029)!;
  const similar = await fetchList('v7.1/car/1029/recommend?type=price');
  const distances = similar.map(({ price }) => Math.abs(price - grade.price));
  // The car's own model and ten others make eleven names. In a list of ten, a repeated model would
  // lower the count.
  expect(new Set([model.name, ...similar.map((car) => car.model)]).size).toBe(11);
  // Sorts a copy, because `sort` works in place and would otherwise compare the array with itself.
  expect(distances).toEqual([...distances].sort((one, other) => one - other));
});

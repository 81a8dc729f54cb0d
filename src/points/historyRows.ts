import { fetchPointList } from './pointApi';
import type { PointHistoryItem } from './types';

/** The newest first. */
export const readNewestRows = async (): Promise<PointHistoryItem[]> =>
  (await fetchPointList({})).result.items;

/** The rows on top of those that were there before. They have no ids. */
export function findNewRows(before: PointHistoryItem[], now: PointHistoryItem[]): PointHistoryItem[] {
  const [known, rows] = [before, now].map((list) => list.map((row) => JSON.stringify(row)));
  let count = 0;
  while (rows!.slice(count).some((row, index) => row !== known![index])) count += 1;
  return now.slice(0, count);
}

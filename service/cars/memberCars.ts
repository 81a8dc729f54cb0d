import type { ServiceRequest } from '../http';
import type { Member } from '../members';
import { createServiceState } from '../memory';

/** The ids of the grades that a member has bookmarked or viewed, and of the viewed brands. The newest come first. */
type MemberCars = { bookmarked: number[]; viewed: number[]; viewedBrands: number[] };

/** The bookmarks and viewed cars of all members, by member id. */
const listsOf = createServiceState(
  () =>
    new Map<number, MemberCars>([
      [1, { bookmarked: [1029, 1361, 1223], viewed: [1223, 1029, 1001, 1361], viewedBrands: [36, 1, 13] }],
    ]),
);

/** The bookmarks and viewed cars of a member. Callers change this record to store something. */
export function getMemberCars(request: ServiceRequest, { id }: Member): MemberCars {
  const lists = listsOf(request);
  if (!lists.has(id)) lists.set(id, { bookmarked: [], viewed: [], viewedBrands: [] });
  return lists.get(id)!;
}

export const moveToFront = (ids: readonly number[], id: number) => [
  id,
  ...ids.filter((other) => other !== id),
];

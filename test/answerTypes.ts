import type { requestForumCreate } from '@/cafe/forumApi';
import type { fetchBrandData } from '@/cars/carApi';
import { bare, ok, on, result, type Feature } from '@service/http';

/** Never served: it is the type check that fails when one of these mistakes compiles. */
export const mistakes: Feature = [
  // @ts-expect-error -- Nobody is named who reads the answer.
  on('main', 'GET', 'cafe', () => ok({})),
  // @ts-expect-error -- The same with the newer server.
  on('newer', 'GET', 'cafe', () => result({})),
  // @ts-expect-error -- The same without an envelope.
  on('main', 'GET', 'brand', () => bare([])),
  // @ts-expect-error -- Only `bare` makes a body of a record.
  on('main', 'GET', 'brand', () => ({ body: [] })),
  // @ts-expect-error -- The client reads "id".
  on('main', 'POST', 'cafe', () => ok<typeof requestForumCreate>({ id_forum: 1 })),
  // @ts-expect-error -- The client expects a list.
  on('main', 'GET', 'brand', () => bare<typeof fetchBrandData>({ id_carbrand: 1, brand: '현대' })),
];

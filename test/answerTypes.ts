import type { requestForumCreate } from '@/cafe/forumApi';
import type { fetchBrandData } from '@/cars/carApi';
import { bare, ok, on, result, type Feature } from '@service/http';

/**
 * Routes of the stand-in service with wrong answers. Nothing uses them: this file only tests types. If one of these
 * mistakes compiled, its `@ts-expect-error` would fail the type check.
 */
export const wrongRoutes: Feature = [
  // @ts-expect-error -- `ok` needs the type of the app's function that reads the answer.
  on('main', 'GET', 'cafe', () => ok({})),
  // @ts-expect-error -- So does `result`, for answers of the newer server.
  on('newer', 'GET', 'cafe', () => result({})),
  // @ts-expect-error -- So does `bare`, for answers without an envelope.
  on('main', 'GET', 'brand', () => bare([])),
  // @ts-expect-error -- Answers without an envelope must be created with `bare`.
  on('main', 'GET', 'brand', () => ({ body: [] })),
  // @ts-expect-error -- `requestForumCreate` reads the field "id", not "id_forum".
  on('main', 'POST', 'cafe', () => ok<typeof requestForumCreate>({ id_forum: 1 })),
  // @ts-expect-error -- `fetchBrandData` expects a list.
  on('main', 'GET', 'brand', () => bare<typeof fetchBrandData>({ id_carbrand: 1, brand: '현대' })),
];

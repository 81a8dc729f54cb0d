import type { requestForumCreate } from '@/cafe/forumApi';
import type { fetchBrandData } from '@/cars/carApi';
import { answerWithBody, answerWithData, createRoute, answerWithResult, type Feature } from '@service/http';

/**
 * Routes of the stand-in service with wrong answers. Nothing uses them: this file only tests types. If one of these
 * mistakes compiled, its `@ts-expect-error` would fail the type check.
 */
export const wrongRoutes: Feature = [
  // @ts-expect-error -- `answerWithData` needs the type of the app's function that reads the answer.
  createRoute('main', 'GET', 'cafe', () => answerWithData({})),
  // @ts-expect-error -- So does `answerWithResult`, for answers of the newer server.
  createRoute('newer', 'GET', 'cafe', () => answerWithResult({})),
  // @ts-expect-error -- So does `answerWithBody`, for answers without an envelope.
  createRoute('main', 'GET', 'brand', () => answerWithBody([])),
  // @ts-expect-error -- Answers without an envelope must be created with `answerWithBody`.
  createRoute('main', 'GET', 'brand', () => ({ body: [] })),
  // @ts-expect-error -- `requestForumCreate` reads the field "id", not "id_forum".
  createRoute('main', 'POST', 'cafe', () => answerWithData<typeof requestForumCreate>({ id_forum: 1 })),
  createRoute('main', 'GET', 'brand', () =>
    // @ts-expect-error -- `fetchBrandData` expects a list.
    answerWithBody<typeof fetchBrandData>({ id_carbrand: 1, brand: '현대' }),
  ),
];

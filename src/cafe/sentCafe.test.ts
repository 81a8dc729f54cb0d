/*
 * Reports two cafes through a service whose connection can break, and checks that an unknown
 * outcome for the first doesn't affect the second. `isLineDead` is shared by the replaced routes
 * and the test.
 */
import { describeFailure, UNKNOWN_END } from '@/ui/overlays/tellFailure';
import { features } from '@service/features';
import { runService } from '@test/service';
import { signInAs } from '@test/signInAs';

import { reportCafe } from './sentCafe';

/** The line is dead from the report on. */
let isLineDead = false;
const service = runService({
  overrides: features
    .filter(({ path }) => /forums.*(report|search)$/.test(path))
    .map((route) => ({
      ...route,
      handle: async (request) => {
        // The real handler runs first, so the service has processed the report although its answer
        // gets lost.
        const answer = await route.handle(request);
        if (request.url.pathname.endsWith('101/report')) isLineDead = true;
        return isLineDead ? { isCutOff: true } : answer;
      },
    })),
});

const report = (id: number, title: string) =>
  reportCafe(id, title, '광고').catch((failure: unknown) => describeFailure(failure, ''));
const reported = () =>
  service.current.requests.flatMap(({ url }) => url.pathname.match(/(\d+)\/report$/)?.[1] ?? []);

test('a report of one cafe whose end is unknown says nothing of another cafe', async () => {
  signInAs('hong@example.com');
  expect(await report(101, '세차')).toBe(UNKNOWN_END);
  // The flag doesn't reset itself; without this the second report would be cut off too.
  isLineDead = false;
  expect(await report(102, '검색되지 않는 카페')).toBe(true);
  // Each report went out exactly once, so the first was not sent again.
  expect(reported()).toEqual(['101', '102']);
});

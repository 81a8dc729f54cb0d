import { getRefusal } from '@/core/api/requestFailure';
import { store } from '@/shell/store';
import { profile } from '@service/features/profile';
import { endSessions } from '@service/members';
import { runService } from '@test/service';
import { signInAs } from '@test/signInAs';

import { sendWithdrawal } from './leaveAccount';

let trouble: 'lost' | 'missing' | undefined;
const service = runService({
  overrides: profile
    .filter(({ method }) => method === 'DELETE')
    .map((route) => ({
      ...route,
      handle: (request) => {
        const answer = trouble === 'missing' ? undefined : route.handle(request);
        const isCutOff = trouble !== undefined;
        trouble = undefined;
        return isCutOff ? { isCutOff } : answer!;
      },
    })),
});

test.each([
  ['never arrives', 'missing', false, true],
  ['loses its answer', 'lost', false, false],
  ['comes after the end of the session', undefined, true, 401],
] as const)('a withdrawal whose first request %s', async (_, happens, isExpired, end) => {
  signInAs('new@example.com');
  trouble = happens;
  if (isExpired) endSessions(service.current);
  expect(await sendWithdrawal().catch((failure: unknown) => getRefusal(failure)?.status)).toBe(end);
  // Where the server's 401 is an answer, no login opens over it.
  expect(store.getState().auth.isExpired).toBe(isExpired);
});

/*
 * Checks how a logout and a withdrawal end when requests get lost or the session is over. The two
 * overridden routes read `trouble` and `success`, which each test sets before it sends anything. A
 * withdrawal resolves with true or false, or is refused with a status.
 */
import { getRefusal } from '@/core/api/requestFailure';
import { store } from '@/shell/store';
import { profile } from '@service/features/profile';
import { createRoute } from '@service/http';
import { endSessions } from '@service/members';
import { runService } from '@test/service';
import { signInAs } from '@test/signInAs';

import { sendLogout, sendAccountDeletion } from './leaveAccount';

/**
 * With 'lost' the service deletes the account but its answer is cut off. With 'missing' the
 * request is not handled at all.
 */
let trouble: 'lost' | 'missing' | undefined;
let success: number;
const withdraw = profile.find(({ method }) => method === 'DELETE')!;
const service = runService({
  overrides: [
    createRoute('main', 'POST', 'v7/app/auth/logout', () => ({ status: success })),
    createRoute('main', 'DELETE', withdraw.path, async (request) => {
      const answer = trouble === 'missing' ? undefined : await withdraw.handle(request);
      const isCutOff = trouble !== undefined;
      // Reset before the reply, so only the first request is cut off and the repeated one gets a
      // real answer.
      trouble = undefined;
      if (isCutOff) return { isCutOff };
      // Only a 200 is exchanged for `success`. A refusal such as 401 passes unchanged.
      return answer?.status === 200 ? { status: success } : answer!;
    }),
  ],
});

test.each([
  ['never reaches the server', 'missing', false, true],
  ['gets no answer', 'lost', false, false],
  ['comes after the end of the session', undefined, true, 401],
] as const)('a withdrawal whose first request %s', async (_, happens, isExpired, end) => {
  signInAs('new@example.com');
  success = 200;
  trouble = happens;
  if (isExpired) endSessions(service.current);
  // `end` is the resolved value or, after a rejection, the refusal's status. After 'lost', the
  // repeated request meets a 401, which gives false.
  expect(await sendAccountDeletion().catch((failure: unknown) => getRefusal(failure)?.status)).toBe(end);
  // A 401 that is a valid answer must not expire the session, or the login would open.
  expect(store.getState().auth.isExpired).toBe(isExpired);
});

test.each([201, 204])(
  'a logout and a withdrawal that are answered with %i have succeeded',
  async (status) => {
    success = status;
    service.current.memory.clear();
    signInAs('new@example.com');
    expect((await sendLogout()).status).toBe(status);
    expect(await sendAccountDeletion()).toBe(true);
  },
);

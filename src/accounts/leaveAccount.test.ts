import { getRefusal } from '@/core/api/requestFailure';
import { profile } from '@service/features/profile';
import { endSessions } from '@service/members';
import { runService } from '@test/service';
import { signInAs } from '@test/signInAs';

import { isWithdrawalUnconfirmed, sendWithdrawal } from './leaveAccount';

let trouble: 'lost' | 'missing' | undefined;
const service = runService({
  overrides: profile
    .filter(({ method }) => method === 'DELETE')
    .map((route) => ({
      ...route,
      handle: (request) => {
        const answer = trouble === 'missing' ? undefined : route.handle(request);
        return trouble ? { isCutOff: true } : answer!;
      },
    })),
});

const withdraw = () =>
  sendWithdrawal().then(
    () => 'gone',
    (failure: Error) => getRefusal(failure)?.status ?? failure.name,
  );

test('a withdrawal is done when the account is gone, and not when the session has expired', async () => {
  signInAs('member02@example.com');
  trouble = 'lost';
  expect(await withdraw()).toBe('gone');

  signInAs('new@example.com');
  trouble = 'missing';
  expect(await withdraw()).toBe('UnknownEnd');
  trouble = undefined;
  endSessions(service.current);
  expect([await withdraw(), isWithdrawalUnconfirmed()]).toEqual([401, true]);
});

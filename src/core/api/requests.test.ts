import { sendLogout, sendWithdrawal } from '@/accounts/leaveAccount';
import { closeCafe } from '@/cafe/sentCafe';
import type { PushSettings } from '@/integrations/notificationSettings/permissionSlice';
import { requestPushSetting } from '@/integrations/notificationSettings/pushSettingsApi';
import { switchPush } from '@/points/roulette/attendanceQueries';
import { features } from '@service/features';
import { runService } from '@test/service';
import { signInAs } from '@test/signInAs';

let status: number;
const service = runService({
  overrides: features
    .filter(({ method }) => method !== 'GET')
    .map((route) => ({
      ...route,
      handle: async (request) => {
        const reply = await route.handle(request);
        return (reply.status ?? 200) < 300 ? { status } : reply;
      },
    })),
});

const SETTINGS: PushSettings = {
  all_recv_push: 'Y',
  recent_car_push: 'N',
  comment_push: 'Y',
  favorite_car_push: 'Y',
  sms_recv_agree: 'N',
};

const OWNER = 'member18@example.com';

describe.each([200, 201, 204])('with status %i and without a word', (success) => {
  test.each<[string, string, () => Promise<unknown>, unknown]>([
    ['a logout', OWNER, async () => (await sendLogout()).status, success],
    ['a withdrawal', 'new@example.com', sendWithdrawal, true],
    ['the closure of a cafe in seven days', OWNER, () => closeCafe(101), false],
    ['the end of a cafe without posts', 'hong@example.com', () => closeCafe(115), true],
    ['the switch of the reminder', OWNER, () => switchPush(true), undefined],
    ['the settings of the pushes', OWNER, () => requestPushSetting(SETTINGS), SETTINGS],
  ])('%s is done', async (_, member, send, end) => {
    status = success;
    service.current.memory.clear();
    signInAs(member);
    expect(await send()).toEqual(end);
  });
});

import assert from 'node:assert/strict';

import type { Phone } from './driver/phone';
import { HOME, walk } from './driver/walk';

const ITS_SCREEN = '구매 상담 신청하기';

/** The SDK's install modes: 0 restarts the app at once, 2 when the user comes back after so many seconds. */
const lastInstall = (phone: Phone) => phone.calls('CodePush', 'installUpdate').at(-1)?.slice(1);

for (const [name, isMandatory, expected] of [
  ['waits until the user has been away for five minutes', false, [2, 300]],
  ['that is mandatory restarts the app at once', true, [0, 0]],
] as const) {
  walk(`an update ${name}`, async (launch) => {
    const phone = await launch({ update: { label: 'v12', isMandatory } });
    await phone.see(HOME);
    await phone.wait(1000);
    assert.deepEqual(lastInstall(phone), expected);
    assert.equal(phone.calls('CodePush', 'restartApp').length > 0, isMandatory);
    // Without this word the SDK would take the update for a broken one, and go back to the one before.
    assert.equal(phone.calls('CodePush', 'notifyApplicationReady').length, 1);
  });
}

walk('a link that finds an update opens again after the restart', async (launch) => {
  const phone = await launch({
    link: 'kavrin://consulting/landing',
    update: { label: 'v12', isMandatory: false },
  });
  await phone.see(/업데이트 하기 위해 재시작합니다/);
  await phone.waitFor(() => lastInstall(phone)?.[0] === 0, 'an install at once');

  phone.device.update = undefined;
  await phone.restart();
  await phone.see(ITS_SCREEN);
  await phone.restart();
  await phone.see(HOME);
});

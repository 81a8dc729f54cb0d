/*
 * Checks how the app treats an update of its code, what happens to a link or push across the
 * restart, and when an outdated app version leads to an alert. The tests offer an update or a
 * version through the simulated phone and then read the calls to the native modules. A restart can
 * be given a new cause, such as a link. Without one, whatever opens must come from what the app
 * itself has kept.
 */
import assert from 'node:assert/strict';

import type { Phone } from './driver/phone';
import { HOME, walk } from './driver/walk';
import { answerWithData, createRoute } from '../../service/http';

const ITS_SCREEN = '구매 상담 신청하기';

/**
 * Returns how the app has installed the last update. Mode 0 restarts the app at once. Mode 2 waits until the user
 * returns after some seconds.
 */
const lastInstall = (phone: Phone) => phone.calls('CodePush', 'installUpdate').at(-1)?.slice(1);

// The expected pairs are the mode and the seconds of absence: `[2, 300]` waits for 300 s, which is
// five minutes, and `[0, 0]` doesn't wait.
for (const [name, isMandatory, expected] of [
  ['waits until the user has been away for five minutes', false, [2, 300]],
  ['that is mandatory restarts the app at once', true, [0, 0]],
] as const) {
  walk(`an update ${name}`, async (launch) => {
    const phone = await launch({ update: { label: 'v12', isMandatory } });
    await phone.see(HOME);
    await phone.wait(1000);
    assert.deepEqual(lastInstall(phone), expected);
    // This checks both cases: a mandatory update needs at least one restart, and the other one
    // must cause none.
    assert.equal(phone.calls('CodePush', 'restartApp').length > 0, isMandatory);
    // The app has to confirm that the update works. Otherwise the SDK would go back to the previous version.
    assert.equal(phone.calls('CodePush', 'notifyApplicationReady').length, 1);
  });
}

walk('a link that launches the app opens again if an update restarts the app', async (launch) => {
  const phone = await launch({
    link: 'kavrin://consulting/landing',
    update: { label: 'v12', isMandatory: false },
  });
  await phone.see(/업데이트 하기 위해 재시작합니다/);
  // The update isn't mandatory, but it is installed in mode 0 here because the user is still at
  // the start of a visit through a link.
  await phone.waitFor(() => lastInstall(phone)?.[0] === 0, 'an install at once');

  // Without this, the next start would find the same update again. The first restart gets no link,
  // so the app must have kept it. The second one has to open the home, which shows that the kept
  // link is used only once.
  phone.device.update = undefined;
  await phone.restart();
  await phone.see(ITS_SCREEN);
  await phone.restart();
  await phone.see(HOME);
});

for (const [name, cause] of [
  ['link', { link: 'kavrin://consulting/landing' }],
  ['push', { push: { deeplink: 'kavrin://consulting/landing', id_batch_push_info: '7' } }],
  ['campaign push', { campaignPush: 'kavrin://consulting/landing' }],
] as const) {
  walk(`the ${name} that has launched the app does not open again after a later update`, async (launch) => {
    const phone = await launch(cause);
    await phone.see(ITS_SCREEN);
    // Counting the reports also catches a link that is handled again without its screen being
    // visible.
    const count = () =>
      phone.requests('notification/fcm/open').length +
      phone
        .calls('EventInteractor', 'trackEvent')
        .filter((event) => /deeplink_check|utm_test/.test(String(event))).length;
    const counted = count();
    await phone.goToBackground();
    await phone.reload();
    await phone.see(HOME);
    assert.equal(count(), counted);
    // The same cause in a new launch must work again, so the app can't simply ignore an address it
    // has seen before.
    await phone.restart(cause);
    await phone.see(ITS_SCREEN);
  });
}

walk(
  'an outdated version shows one alert at launch, and another one when the user returns',
  async (launch, system) => {
    const versions = [{ value: '99.0.0' }, { value: '99.0.0' }];
    // Each alert adds one function that presses its button. So the length is the number of alerts
    // so far.
    const pressUpdate: (() => void)[] = [];
    const phone = await launch({
      overrides: [createRoute('main', 'GET', 'v7/app/version', () => answerWithData({ versions }))],
      modules: {
        AlertManager: {
          alertWithArgs: (_texts: unknown, press: (button: number) => void) =>
            pressUpdate.push(() => press(0)),
        },
        DialogManagerAndroid: {
          buttonClicked: 'clicked',
          buttonPositive: -1,
          showAlert: (_texts: unknown, _fail: unknown, act: (action: string, button: number) => void) =>
            pressUpdate.push(() => act('clicked', -1)),
        },
      },
    });
    await phone.see(HOME);
    await phone.wait(1000);
    // Two requests for the version lead to one alert only.
    assert.equal(phone.requests('app/version').length, 2);
    assert.equal(pressUpdate.length, 1);

    await phone.goToBackground();
    await phone.comeToFront();
    await phone.wait(1000);
    // The first alert is still unanswered, so the return must not put another one above it.
    assert.equal(pressUpdate.length, 1);

    pressUpdate[0]!();
    await phone.wait(1000);
    assert.match(phone.openedOutside.join(), system === 'ios' ? /apps\.apple\.com/ : /play\.google\.com/);
    await phone.goToBackground();
    await phone.comeToFront();
    await phone.wait(1000);
    assert.equal(pressUpdate.length, 2);
  },
);

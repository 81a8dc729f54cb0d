/*
 * Checks when in-app messages appear on the home of the app, how they are dismissed, and where
 * their buttons lead. Two routes stand in for the service: one returns the keys of the enabled
 * messages, the other the content for one key. The tests reach the home through `reachHome`, which
 * passes these routes to the app and arrives from another screen. What the app remembers about
 * dismissed messages is read back from `inapp_disabled` in local storage.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';

import { ENTRY_AD, HIDDEN_ENTRY_AD, openApp, VISITOR, whenIdle, whenLoaded } from './appPage.mts';
import { answerWithData, createRoute, type Route } from '../service/http';
import { artPictureUrl } from '../service/pictures/urls';

/**
 * Hides the offer to install the app as well as the entry ad, so that neither gets in the way of
 * the message.
 */
const stored = { ...HIDDEN_ENTRY_AD, '@driveAppInstallPopup_Status': 'hidden' };

const MESSAGES: Record<string, { title: string; buttons: [text: string, link: string][] }> = {
  Recommend: {
    title: '이번 주 주유권 10만 원, 다섯 분께 드려요',
    buttons: [
      ['다음에', 'kavrin://home'],
      ['응모하러 가기', 'kavrin://event/DC'],
    ],
  },
  Community: { title: '첫 글을 쓰면 100P', buttons: [['카페 둘러보기', 'kavrin://community/cafe']] },
};

const messages: Route[] = [
  createRoute('main', 'GET', 'v7.2/inapp/messages/enable', () => answerWithData(Object.keys(MESSAGES))),
  createRoute('main', 'GET', 'v7.2/inapp/messages', (request) => {
    // The key must be one of those in `MESSAGES`. For another key the destructuring below would
    // throw.
    const key = request.query.get('key')!;
    const { title, buttons } = MESSAGES[key]!;
    // The position of a button becomes its `period`: in "Recommend", '다음에' gets 0 and '응모하러 가기'
    // gets 1.
    const button = buttons.map(([text, link], period) => ({ period, text, link }));
    return answerWithData([
      { id: 1, key, title, environment: 'A', banner: artPictureUrl(request, 'fuel'), button },
    ]);
  }),
];

/**
 * Opens the home from another screen, after the list of messages has loaded. If the home opened earlier, it would show
 * no message.
 */
async function reachHome({ overrides = [], ...options }: NonNullable<Parameters<typeof openApp>[1]>) {
  const { page, service } = await openApp('/tos', { ...options, overrides: [...overrides, ...messages] });
  await service.waitFor(({ url }) => url.pathname.endsWith('/inapp/messages/enable'));
  await whenLoaded(page);
  // The offer to install the app may cover this link, so don't use a real tap.
  await page.getByLabel('카브린 홈').dispatchEvent('click');
  return { page, service };
}

test('an in-app message appears once, and its button opens a screen of the app', async () => {
  const { page } = await reachHome({ stored });
  const message = page.getByRole('dialog', { name: '이번 주 주유권 10만 원, 다섯 분께 드려요' });
  await message.getByRole('button', { name: '응모하러 가기' }).click();
  await page.waitForURL('**/event/DC');
  await message.waitFor({ state: 'detached' });
  // Following the button counts as a dismissal too. The entry holds a JSON list of message keys.
  assert.equal(await page.evaluate(() => localStorage.getItem('inapp_disabled')), '["Recommend"]');
});

test('Escape dismisses an in-app message permanently, and the back button only until the next visit', async () => {
  // Each round opens the app with the same stored state, so the key that Escape saves doesn't hide
  // the message in the second round.
  for (const isForGood of [true, false]) {
    const { page } = await reachHome({ stored });
    const message = page.getByRole('dialog');
    await message.waitFor();
    await (isForGood ? page.keyboard.press('Escape') : page.goBack());
    await message.waitFor({ state: 'detached' });
    const kept = await page.evaluate(() => localStorage.getItem('inapp_disabled'));
    assert.equal(kept, isForGood ? '["Recommend"]' : null);
  }
});

test('the button of an in-app message opens a screen with the right address', async () => {
  const { page } = await reachHome(VISITOR);
  await page.getByRole('tab', { name: '커뮤니티' }).click();
  await page.getByRole('button', { name: '카페 둘러보기' }).click();
  await page.waitForURL(({ pathname }) => pathname === '/community/cafe');
});

test('at the first visit, the in-app message waits until the offer to install the app is closed', async () => {
  const { page } = await reachHome({ stored: HIDDEN_ENTRY_AD });
  const stay = page.getByRole('button', { name: '웹으로 볼래요' });
  await stay.waitFor();
  // The content of the message must have arrived first. Otherwise a single dialog could just mean
  // that the message was still on its way.
  await page.waitForFunction(() =>
    performance.getEntriesByType('resource').some(({ name }) => name.includes('key=Recommend')),
  );
  await whenIdle(page);
  // This one dialog is the offer to install the app. A message that didn't wait would make the
  // count 2.
  assert.equal(await page.getByRole('dialog').count(), 1);
  await stay.click();
  await page.getByRole('button', { name: '응모하러 가기' }).waitFor();
});

test('an entry ad that waits behind an in-app message only appears on the home', async () => {
  let answer = () => {};
  const held = new Promise<void>((resolve) => (answer = resolve));
  // Holds back the answer with the ad until the test calls `answer`, so that the message is on the
  // screen before the ad can be.
  const latePlacement = createRoute('main', 'GET', 'v7/banner/info', async () => {
    await held;
    return answerWithData([ENTRY_AD]);
  });
  // This `expirationTime` comes after the spread, so it replaces any value from the shared state
  // that hides the ad.
  const { page, service } = await reachHome({
    stored: { ...stored, expirationTime: '1' },
    overrides: [latePlacement],
  });
  const follow = page.getByRole('button', { name: '응모하러 가기' });
  await follow.waitFor();
  answer();
  await service.waitFor(({ url }) => url.pathname.startsWith('/impression/'));
  await follow.click();
  await page.waitForURL('**/event/DC');
  await service.waitFor(({ body }) => JSON.stringify(body ?? '').includes('inapp_click'));
  const stop = page.getByRole('button', { name: '그만 보기' });
  // `count` doesn't wait, so the click must have been reported before this check. The ad has to
  // stay away from the event screen, and appear after the return to the home.
  assert.equal(await stop.count(), 0);
  await page.goBack();
  await stop.waitFor();
});

import assert from 'node:assert/strict';
import { test } from 'node:test';

import type { Page } from 'playwright-core';

import { openApp } from './appPage.mts';
import { waitForHostedPage, openHostedPage } from './hostedPage.mts';
import { MEMBER, replacePort, SAMPLES, getExpectedText } from './sampleAddresses';
import { seeSample, stored } from './tour.mts';
import { isScreenAddress } from '../scripts/screenScripts';
import { LINK_PATHS } from '../src/integrations/links/linkPaths';

test('every row of `LINK_PATHS` has a sample address', () => {
  for (const [index, { path }] of LINK_PATHS.entries()) {
    const pattern = path.replace(/\/:\w+\?/g, '(/[^/]+)?').replace(/:\w+/g, '[^/]+');
    assert.match(SAMPLES[index]?.address.split('?')[0] ?? '', new RegExp(`^/${pattern}$`));
  }
  assert.equal(SAMPLES.length, LINK_PATHS.length);
});

test('npm run look refuses addresses without a screen', () => {
  const refused = SAMPLES.filter(({ address }) => !isScreenAddress(address));
  assert.deepEqual(refused, []);
  assert.deepEqual(['/', '/Name', '/home/more', '/priceRange'].map(isScreenAddress), [
    true,
    false,
    false,
    false,
  ]);
});

/** Returns the controls that a screen reader can't announce, because they have no role or no name. */
function listUnnamedControls(): string[] {
  const controls = document.querySelectorAll<HTMLInputElement>('[tabindex="0"], button, a, input, textarea');
  return [...controls]
    .filter((control) => control.checkVisibility() && !control.closest('[aria-hidden=true]'))
    .filter((control) => {
      const hasRole = control.role || !control.matches('div, span');
      const inner = control.querySelector('[aria-label]:not([aria-label=""]), img:not([alt=""])');
      return !hasRole || !(control.ariaLabel || control.placeholder || control.innerText.trim() || inner);
    })
    .map((control) => `${control.innerText} ${control.outerHTML.slice(0, 200)}`);
}

/**
 * Records which scripts the app runs for its screens. The app removes their elements again, so a later search finds
 * none.
 */
const NOTE_SCRIPTS = `
  window.ran = [];
  new MutationObserver((changes) => {
    for (const { addedNodes } of changes) for (const { src } of addedNodes) if (src) window.ran.push(src);
  }).observe(document, { childList: true, subtree: true });`;

/** True if the app has run the script that index.html has preloaded for the address. */
const HAS_RUN_ASKED_SCRIPT = `window.ran.includes(document.querySelector('link[rel=preload][as=script]')?.href)`;

for (const member of [MEMBER, undefined]) {
  test(`an address opens its screen for a ${member ? 'member' : 'guest'}`, async (suite) => {
    const prepare = async (opened: Page) => void (await opened.addInitScript({ content: NOTE_SCRIPTS }));
    const { page, service } = await openApp('/reward', { stored, member, prepare });
    for (const sample of SAMPLES) {
      await suite.test(sample.address, async () => {
        const address = replacePort(sample.address, service.port);
        const earlier = service.requests.length;
        await page.goto(new URL(address, page.url()).href);
        await seeSample(page, sample, member);
        assert.deepEqual(await page.evaluate(listUnnamedControls), []);
        assert.equal(
          await page.evaluate(HAS_RUN_ASKED_SCRIPT),
          true,
          'The page asked for the script of another screen.',
        );

        const missed = service.requests.slice(earlier).filter(({ status }) => status === 404);
        assert.deepEqual(
          missed.map(({ url }) => url.href),
          [],
        );
        const movesOn = sample.redirects || getExpectedText(sample, member) !== sample.shows;
        const { pathname, search } = new URL(page.url());
        if (!movesOn) assert.equal(pathname + search, address);
      });
    }
  });
}

for (const address of ['/splash', '/no/such/screen', '/priceRange', '/car/%E0%A4%A']) {
  test(`${address} opens no screen, but the home`, async () => {
    const { page } = await openApp(address, { stored });
    await page.waitForURL('**/home*');
  });
}

test('the top bar opens the search, the consultation and the home', async () => {
  const { page } = await openApp('/tos', { stored });
  await page.getByRole('button', { name: '차량검색' }).click();
  await page.waitForURL('**/search/1/web');
  await page.getByRole('link', { name: '카브린 홈' }).click();
  await page.waitForURL('**/home');
  await page.getByRole('button', { name: '구매상담' }).click();
  await page.waitForURL('**/Consulting*');
});

test('a link to another site opens inside the app, with the host as its title', async () => {
  for (const address of [
    'http://www.elsewhere.localhost:PORT/x?play.google.com',
    'http://www.elsewhere.localhost:PORTneedToken@www.kavrin.localhost:PORT/x',
  ]) {
    const { page } = await openHostedPage(address, { title: '고객센터' });
    await page.getByRole('heading', { name: /…\S+\.localhost:\d+$/ }).waitFor();
    assert.equal(await page.getByRole('banner').count(), 0);
    assert.equal(page.context().pages().length, 1);
  }
});

test('an address shows the right draw, also after the visit has begun with another draw', async () => {
  const { page } = await openApp('/event?eventId=911', { stored });
  await waitForHostedPage(page, 'eventId=911');
  await page.evaluate(() => {
    for (const entry of ['/event?eventId=912', '/tos']) history.pushState({}, '', entry);
    history.back();
  });
  await waitForHostedPage(page, 'eventId=912');
});

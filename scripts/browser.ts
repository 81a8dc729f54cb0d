import chromium from '@sparticuz/chromium';
import { chromium as playwright, type Browser, type BrowserContext } from 'playwright-core';

import { storedSession } from './storedSession';

/** The phone that screens are looked at and tested on. */
export const PHONE = {
  viewport: { width: 390, height: 844 },
  deviceScaleFactor: 2,
  isMobile: true,
  hasTouch: true,
  locale: 'ko-KR',
  timezoneId: 'Asia/Seoul',
  userAgent:
    'Mozilla/5.0 (iPhone; CPU iPhone OS 18_0 like Mac OS X) AppleWebKit/605.1.15 (KHTML, like Gecko) Version/18.0 Mobile/15E148 Safari/604.1',
};

/** The packaged Chromium would let every page into every other, and so hide faults that users' browsers show. */
const LENIENT_FLAGS = ['--disable-web-security', '--allow-running-insecure-content'];
/** It would also emulate a graphics card, which takes several times the processor time of painting without one. */
const GPU_FLAGS = /gpu|angle|swiftshader/;

/** The Chromium among the packages runs on Linux only. Other systems use the Chrome that is installed. */
export async function launchBrowser(flags: string[] = []): Promise<Browser> {
  const executablePath = process.env.CHROME_PATH;
  if (executablePath) return playwright.launch({ executablePath, args: flags });
  if (process.platform !== 'linux') return playwright.launch({ channel: 'chrome', args: flags });
  const kept = chromium.args.filter((flag) => !LENIENT_FLAGS.includes(flag) && !GPU_FLAGS.test(flag));
  const args = [...kept, '--disable-gpu', ...flags];
  return playwright.launch({ executablePath: await chromium.executablePath(), args });
}

/** Signs in at the service and stores the session in the browser, where the app finds it when it starts. */
export async function signIn(
  context: BrowserContext,
  port: number,
  email = 'hong@example.com',
): Promise<void> {
  const record = await storedSession(port, email);
  await context.addInitScript((text) => {
    if (window === top && !localStorage.getItem('persist:root')) localStorage.setItem('persist:root', text);
  }, record);
}

export const NO_ENTRY_AD = { expirationTime: String(Number.MAX_SAFE_INTEGER) };

/** A visitor who has closed the offer to install the app, the home tab's message and its ad. */
export const RETURNING_VISITOR = {
  '@driveAppInstallPopup_Status': 'hidden',
  inapp_disabled: '["Recommend"]',
  ...NO_ENTRY_AD,
};

/** Gives the browser what an earlier visit would have left in it. */
export async function keepFromEarlier(
  context: BrowserContext,
  stored: Record<string, string>,
): Promise<void> {
  await context.addInitScript((entries) => {
    // The script runs in every frame, and one that failed to load has no storage.
    if (window !== top) return;
    for (const [key, value] of entries) {
      if (localStorage.getItem(key) === null) localStorage.setItem(key, value);
    }
  }, Object.entries(stored));
}

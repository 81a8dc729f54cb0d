import chromium from '@sparticuz/chromium';
import { chromium as playwright, type Browser, type BrowserContext } from 'playwright-core';

import { storedSession } from './storedSession';

/** The phone that Playwright emulates in screenshots and browser tests. */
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

/**
 * `@sparticuz/chromium` turns off the browser's security with these flags. Tests would then miss faults that users'
 * browsers show, such as a blocked request to another origin.
 */
const FLAGS_WITHOUT_SECURITY = ['--disable-web-security', '--allow-running-insecure-content'];
/**
 * `@sparticuz/chromium` emulates a graphics card with these flags. That takes several times the processor time of
 * painting without a graphics card.
 */
const GPU_FLAGS = /gpu|angle|swiftshader/;

/**
 * Launches Chromium from the package `@sparticuz/chromium`. That runs on Linux only: other systems use the installed
 * Chrome. If the environment variable `CHROME_PATH` is set, it names the browser to launch instead.
 */
export async function launchBrowser(flags: string[] = []): Promise<Browser> {
  const executablePath = process.env.CHROME_PATH;
  if (executablePath) return playwright.launch({ executablePath, args: flags });
  if (process.platform !== 'linux') return playwright.launch({ channel: 'chrome', args: flags });
  const defaultFlags = chromium.args.filter(
    (flag) => !FLAGS_WITHOUT_SECURITY.includes(flag) && !GPU_FLAGS.test(flag),
  );
  const args = [...defaultFlags, '--disable-gpu', ...flags];
  return playwright.launch({ executablePath: await chromium.executablePath(), args });
}

/** Signs in at the stand-in service, and stores the session in the browser. The app restores it when it starts. */
export async function signIn(
  context: BrowserContext,
  port: number,
  email = 'hong@example.com',
): Promise<void> {
  const session = await storedSession(port, email);
  await context.addInitScript((persistedState) => {
    const isTopFrame = window === top;
    // After a reload, the app's own state is newer than this one.
    if (isTopFrame && !localStorage.getItem('persist:root'))
      localStorage.setItem('persist:root', persistedState);
  }, session);
}

/** The entry in the browser's storage that hides the ad on the home until a time that never comes. */
export const HIDDEN_ENTRY_AD = { expirationTime: String(Number.MAX_SAFE_INTEGER) };

/**
 * The browser's storage after a visitor has closed everything that covers the home: the offer to install the app, the
 * message and the ad.
 */
export const RETURNING_VISITOR = {
  '@driveAppInstallPopup_Status': 'hidden',
  inapp_disabled: '["Recommend"]',
  ...HIDDEN_ENTRY_AD,
};

/** Fills the browser's storage before the app starts, as an earlier visit would have done. */
export async function seedLocalStorage(
  context: BrowserContext,
  stored: Record<string, string>,
): Promise<void> {
  await context.addInitScript((entries) => {
    // The script runs in every frame. Reading the storage of a frame that has failed to load throws an error.
    if (window !== top) return;
    for (const [key, value] of entries) {
      // After a reload, the app may have changed the entry.
      if (localStorage.getItem(key) === null) localStorage.setItem(key, value);
    }
  }, Object.entries(stored));
}

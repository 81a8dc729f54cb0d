import sharp, { type Sharp } from 'sharp';

import { seedLocalStorage, launchBrowser, PHONE, RETURNING_VISITOR, signIn } from './browser';
import { startService } from '../service/server';

/** What to take a screenshot of. */
export type Scene = {
  address: string;
  viewport?: { width: number; height: number };
  isMember?: boolean;
  /** E-mail address of the member who is signed in. The default is hong@example.com. */
  email?: string;
  /** Shows what a new visitor sees above the home: the offer to install the app, the message and the ad. */
  isFirstVisit?: boolean;
  /** Milliseconds between loading and the screenshot. */
  wait: number;
};

/** Pixels between two screenshots in one picture. */
const GAP = 16;

/** Opens each scene of a built web app in a browser session of its own, and returns a PNG of each. */
export async function takeScreenshots(webRoot: string, scenes: Scene[]): Promise<Buffer[]> {
  const service = await startService({ webRoot });
  const browser = await launchBrowser();
  const shots: Buffer[] = [];
  try {
    for (const { address, viewport = PHONE.viewport, isMember, email, isFirstVisit, wait } of scenes) {
      const context = await browser.newContext({ ...PHONE, viewport });
      if (isMember) await signIn(context, service.port, email);
      if (!isFirstVisit) await seedLocalStorage(context, RETURNING_VISITOR);
      const page = await context.newPage();
      page.on('console', (message) => {
        if (message.type() === 'error') console.error(`${address}: ${message.text()}`);
      });
      page.on('pageerror', (failure) => console.error(`${address}: ${failure}`));
      await page.goto(new URL(address, `http://localhost:${service.port}`).href);
      await page.waitForTimeout(wait);
      shots.push(await page.screenshot());
      await page.close();
    }
  } finally {
    await browser.close();
    await service.close();
  }
  return shots;
}

/** Combines screenshots into one picture, in a row. Each is scaled to the given height. */
export async function putSideBySide(shots: Buffer[], height: number, background: string): Promise<Sharp> {
  const placedShots = [];
  let left = GAP;
  for (const shot of shots) {
    const { data, info } = await sharp(shot).resize({ height }).toBuffer({ resolveWithObject: true });
    placedShots.push({ input: data, left, top: GAP });
    left += info.width + GAP;
  }
  const sheet = sharp({ create: { width: left, height: height + 2 * GAP, channels: 3, background } });
  return sheet.composite(placedShots);
}

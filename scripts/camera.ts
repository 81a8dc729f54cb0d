import sharp, { type Sharp } from 'sharp';

import { keepFromEarlier, launchBrowser, PHONE, RETURNING_VISITOR, signIn } from './browser';
import { startService } from '../service/server';

export type Scene = {
  address: string;
  viewport?: { width: number; height: number };
  isMember?: boolean;
  /** The member who is signed in, if it is not the usual one. */
  email?: string;
  /** With the offer to install the app, the message and the ad. */
  isFirstVisit?: boolean;
  /** Milliseconds between loading and the screenshot. */
  wait: number;
};

const GAP = 16;

/** Opens each scene of a built app as a new visitor would, and returns a PNG of each. */
export async function takeScreenshots(webRoot: string, scenes: Scene[]): Promise<Buffer[]> {
  const service = await startService({ webRoot });
  const browser = await launchBrowser();
  const shots: Buffer[] = [];
  try {
    for (const { address, viewport = PHONE.viewport, isMember, email, isFirstVisit, wait } of scenes) {
      const context = await browser.newContext({ ...PHONE, viewport });
      if (isMember) await signIn(context, service.port, email);
      if (!isFirstVisit) await keepFromEarlier(context, RETURNING_VISITOR);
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

/** One picture of all screenshots in a row, each scaled to that height. */
export async function putSideBySide(shots: Buffer[], height: number, background: string): Promise<Sharp> {
  const pieces = [];
  let left = GAP;
  for (const shot of shots) {
    const { data, info } = await sharp(shot).resize({ height }).toBuffer({ resolveWithObject: true });
    pieces.push({ input: data, left, top: GAP });
    left += info.width + GAP;
  }
  const sheet = sharp({ create: { width: left, height: height + 2 * GAP, channels: 3, background } });
  return sheet.composite(pieces);
}

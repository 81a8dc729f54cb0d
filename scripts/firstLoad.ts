import { gzipSync } from 'node:zlib';

import { launchBrowser, PHONE } from './browser';
import { startService } from '../service/server';

/** Notes when the app has drawn something. The splash in index.html, which is there before, does not count. */
const CLOCK = `
  requestAnimationFrame(function look() {
    const isDrawn = document.getElementById('root')?.textContent && !document.getElementById('splash');
    if (isDrawn) window.drawnAt = performance.now();
    else requestAnimationFrame(look);
  });`;

/** Milliseconds until the page draws its first screen, on a processor slowed four times. */
async function timeFirstScreen(port: number): Promise<number> {
  const browser = await launchBrowser();
  const page = await browser.newPage(PHONE);
  const devTools = await page.context().newCDPSession(page);
  await devTools.send('Emulation.setCPUThrottlingRate', { rate: 4 });
  await page.addInitScript({ content: CLOCK });
  await page.goto(`http://localhost:${port}/`, { waitUntil: 'commit' });
  const drawnAt = await page.waitForFunction<number | undefined>('window.drawnAt', undefined, {
    polling: 50,
  });
  const time = (await drawnAt.jsonValue())!;
  await browser.close();
  return time;
}

/** Median time of several first loads for each built page. They take turns, so that a busy machine slows all alike. */
export async function timeFirstScreens(webRoots: string[], rounds: number): Promise<number[]> {
  const services = await Promise.all(webRoots.map((webRoot) => startService({ webRoot })));
  const times = services.map((): number[] => []);
  // The first round fills the caches of the service.
  for (let round = 0; round <= rounds; round += 1) {
    for (const [index, { port }] of services.entries()) {
      const time = await timeFirstScreen(port);
      if (round > 0) times[index]!.push(time);
    }
  }
  await Promise.all(services.map((service) => service.close()));
  return times.map((all) => all.sort((one, other) => one - other)[Math.floor(all.length / 2)]!);
}

/** Compressed bytes of script: what index.html loads, and all that has come when the home tab can be used. */
export async function weighScripts(webRoot: string): Promise<{ first: number; beforeHome: number }> {
  const service = await startService({ webRoot });
  const browser = await launchBrowser();
  const page = await browser.newPage(PHONE);
  const sizes: Promise<number>[] = [];
  page.on('response', (response) => {
    if (new URL(response.url()).pathname.endsWith('.js')) {
      sizes.push(response.body().then((body) => gzipSync(body).length));
    }
  });
  await page.goto(`http://localhost:${service.port}/`);
  const first = await sum(sizes);
  await page.getByRole('tab', { name: '홈' }).waitFor();
  await page.waitForLoadState('networkidle');
  const beforeHome = await sum(sizes);
  await browser.close();
  await service.close();
  return { first, beforeHome };
}

const sum = async (sizes: Promise<number>[]) =>
  (await Promise.all(sizes)).reduce((total, size) => total + size, 0);

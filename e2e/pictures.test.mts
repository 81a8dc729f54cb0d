/*
 * Checks in a real browser how the gallery of pictures reacts to fingers, keys and the mouse
 * wheel, and how chosen photos are prepared for the upload. Touches are sent through the browser's
 * debugging protocol, because the tests need several fingers and exact times. Their effects are
 * read from the page: the counter shows which picture is open, and the measured width shows the
 * zoom. Events such as a download or a file dialog are awaited from before the action that causes
 * them, or they could be missed.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';

import type { Page } from 'playwright-core';

import { openGallery } from './galleryPage.mts';
import { until } from './patience.mts';

type Finger = [x: number, y: number];

async function touchScreen(page: Page) {
  const session = await page.context().newCDPSession(page);
  // Give the events times that are 10 ms apart. On a busy machine, two taps would otherwise be too slow for a double
  // tap.
  let time = Date.now() / 1000;
  // Each event moves the clock on by 0.01 s, however long the call really takes.
  const send = (type: 'touchStart' | 'touchMove' | 'touchEnd', fingers: Finger[]) =>
    session.send('Input.dispatchTouchEvent', {
      type,
      timestamp: (time += 0.01),
      touchPoints: fingers.map(([x, y], id) => ({ x, y, id })),
    });
  return {
    /** Moves the fingers from one position to another. */
    move: async (from: Finger[], to: Finger[]) => {
      // Both lists need the same number of fingers in the same order, since they are matched by
      // index.
      await send('touchStart', from);
      // The fingers move in four equal steps. From x = 300 to 100, they pass 250, 200 and 150.
      for (const part of [0.25, 0.5, 0.75, 1]) {
        await send(
          'touchMove',
          from.map(([x, y], finger) => [x + (to[finger]![0] - x) * part, y + (to[finger]![1] - y) * part]),
        );
      }
      // An empty list means that all fingers have left the screen.
      await send('touchEnd', []);
    },
    tap: async (place: Finger) => {
      await send('touchStart', [place]);
      await send('touchEnd', []);
    },
  };
}

const getWidth = async (page: Page, picture: string) =>
  (await page.getByRole('img', { name: picture }).boundingBox())!.width;

/** Waits until the picture is this many times as wide as the phone's screen, and no longer moves. */
async function expectZoom(page: Page, picture: string, zoom: number) {
  // The screen is 390 px wide, so a zoom of 2.5 means 975 px. A difference of 1 px is accepted for
  // rounding.
  const wanted = 390 * zoom;
  await until(
    async () => Math.abs((await getWidth(page, picture)) - wanted) <= 1,
    async () => `${picture} is ${await getWidth(page, picture)} wide, not ${wanted}`,
  );
}

test('pictures react to swipes, double taps and pinches', async () => {
  const page = await openGallery('slider');
  const { move, tap } = await touchScreen(page);
  await page.getByText('2/5', { exact: true }).waitFor();
  await move([[300, 400]], [[100, 400]]);
  await page.getByText('3/5', { exact: true }).waitFor();

  // The two taps are at the same place and 10 ms apart, so they count as a double tap.
  await tap([100, 300]);
  await tap([100, 300]);
  await expectZoom(page, '사진 3', 2.5);
  // A swipe moves the enlarged picture until its edge is visible. Only then does the next picture appear.
  await move([[200, 300]], [[120, 300]]);
  await expectZoom(page, '사진 3', 2.5);
  await page.getByText('3/5', { exact: true }).waitFor();
  // The distance between the fingers shrinks from 300 to 40 px. That would reduce the zoom of 2.5
  // to about 0.33, but the picture must not end up smaller than the screen.
  await move(
    [
      [50, 400],
      [350, 400],
    ],
    [
      [180, 400],
      [220, 400],
    ],
  );
  await expectZoom(page, '사진 3', 1);
});

test('the first tap after a fast swipe works', async () => {
  const page = await openGallery('slider');
  const { move, tap } = await touchScreen(page);
  await page.getByText('2/5', { exact: true }).waitFor();
  // The button is measured before the swipe, so that nothing delays the tap after it. The 12 px
  // lead from the button's corner to its inside.
  const { x, y } = (await page.getByRole('button', { name: '저장' }).boundingBox())!;
  const download = page.waitForEvent('download');
  await move([[350, 400]], [[50, 400]]);
  await tap([x + 12, y + 12]);
  await download;
});

test('the arrow keys change the picture, and the mouse wheel zooms', async () => {
  const page = await openGallery('slider', { viewport: { width: 390, height: 844 } });
  await page.getByText('2/5', { exact: true }).waitFor();
  // The first press leads from 2/5 to 1/5. The second has no picture to go to and must change
  // nothing.
  for (const key of ['ArrowLeft', 'ArrowLeft']) await page.keyboard.press(key);
  await page.getByText('1/5', { exact: true }).waitFor();
  // The browser sends wheel events to the element below the pointer, so the pointer has to be
  // above the picture.
  await page.mouse.move(200, 400);
  // The wheel turns much further than needed, which shows that the zoom stops at 5.
  await page.mouse.wheel(0, -10_000);
  await expectZoom(page, '사진 1', 5);
});

test('the hidden file input stays in the page until the user has chosen files', async () => {
  const page = await openGallery('picking');
  const choose = async () => {
    const choosing = page.waitForEvent('filechooser');
    await page.getByRole('button', { name: '사진 선택' }).click();
    return choosing;
  };
  const inputs = page.locator('input[type=file]');
  // This dialog is left without an answer, just like one that the user has cancelled.
  await choose();
  // Some browsers don't report that the user has cancelled the file dialog. So the second choice has to replace the
  // first.
  const choice = await choose();
  assert.deepEqual([await inputs.count(), await inputs.isVisible()], [1, false]);
  await choice.setFiles({ name: 'PHOTO.GIF', mimeType: 'image/gif', buffer: Buffer.from('GIF89a') });
  await inputs.waitFor({ state: 'detached' });
});

test('photos that were chosen in a browser are scaled down and converted for the upload', async () => {
  const page = await openGallery('picking');
  const photo = await page.evaluate(async () => {
    const canvas = document.createElement('canvas');
    [canvas.width, canvas.height] = [4000, 3000];
    canvas.getContext('2d')!.fillRect(0, 0, 1, 1);
    // Only the base64 part after the comma is returned, from which the test builds the file.
    return canvas.toDataURL('image/png').split(',')[1]!;
  });
  const choosing = page.waitForEvent('filechooser');
  await page.getByRole('button', { name: '사진 선택' }).click();
  await (
    await choosing
  ).setFiles([
    { name: '내 차 100%.png', mimeType: 'image/png', buffer: Buffer.from(photo, 'base64') },
    { name: 'PHOTO.GIF', mimeType: 'image/gif', buffer: Buffer.from('GIF89a') },
  ]);
  // The six bytes of the GIF arrive unchanged, while the PNG becomes a JPEG whose name gets a
  // matching extension.
  await page.getByText('"type":"image/gif","name":"PHOTO.GIF","size":6').waitFor();
  await page.getByText('"type":"image/jpeg","name":"내 차 100%.jpg"').waitFor();
  const size = await page.evaluate(async () => {
    const image = new Image();
    // The page prints the address of the converted file. Loading it reveals the real size of the
    // picture.
    image.src = /100%.jpg".*"address":"([^"]+)/.exec(document.body.innerText)![1]!;
    await image.decode();
    return [image.naturalWidth, image.naturalHeight];
  });
  // The longer side is reduced from 4000 to 1280, a factor of 0.32, so 3000 becomes 960 and the
  // proportions stay the same.
  assert.deepEqual(size, [1280, 960]);
});

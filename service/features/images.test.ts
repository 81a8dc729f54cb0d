/*
 * Fetches pictures from the service over HTTP and checks what arrives: proportions, format, width
 * and colour, and the 404 for paths without a picture. The tests share `fetchPicture`, and sharp
 * reads size and format from the bytes themselves, so a wrong content type cannot hide behind a
 * right one in the header.
 */
import axios from 'axios';
import sharp from 'sharp';

import { runService } from '@test/service';

import { carPictureUrl, pictureUrl } from '../pictures/urls';

runService();

/**
 * The functions that build picture addresses need no more of a request than its `url`.
 */
const request = { url: new URL(`http://api.kavrin.localhost:${process.env.TEST_SERVICE_PORT}/v7/car`) };
const host = `http://image.kavrin.localhost:${process.env.TEST_SERVICE_PORT}`;

async function fetchPicture(url: string, accept = '*/*') {
  const reply = await axios.get<ArrayBuffer>(url, {
    headers: { accept },
    responseType: 'arraybuffer',
    // Axios would otherwise reject on a 404, and the test for absent pictures could not read the
    // status.
    validateStatus: () => true,
  });
  return { status: reply.status, type: reply.headers['content-type'], bytes: Buffer.from(reply.data) };
}

// The pictures that the app's screens and the remote variables name, each with its width divided by its height there.
test.each([
  ['new_splash/bestshot_1.jpg', 360 / 800],
  ['new_splash/bestshot_4.jpg', 360 / 800],
  ['banner/banner-join.png', 360 / 56],
  ['login/info_tooltip.png', 360 / 55],
  ['login/kakao_logo_circle.png', 1],
  ['login/apple_logo_circle.png', 1],
  ['login/user_logo_circle.png', 1],
  ['point/invite-banner.jpg', 360 / 82.8],
  ['point/invite_landing_img_red.png', 320 / 254],
  ['point/invite/benefit_image.png', 320 / 552],
  ['ads/cashback_sell_my_car.png', 360 / 430],
  ['icons/pictogram-regular-arrow_right.png', 1],
  ['icons/pictogram-regular-close_header.png', 1],
  ['icons/pictogram-regular-point.png', 1],
  ['icons/pictogram-large-info_file.png', 1],
  ['art/coffee.png', 1],
  ['banners/ad-1.png', 288 / 460],
  ['banners/message-1.png', 2.3],
])('%s has the proportions with which the app shows it', async (path, ratio) => {
  const { type, bytes } = await fetchPicture(`${host}/${path}`);
  const { format, width, height } = await sharp(bytes).metadata();
  expect(type).toBe(`image/${format}`);
  expect(format).toBe(path.endsWith('.jpg') ? 'jpeg' : 'png');
  // One decimal place allows a difference of less than 0.05, which leaves room for sizes in whole
  // pixels: 360 / 800 is 0.45, so 0.452 passes.
  expect(width / height).toBeCloseTo(ratio, 1);
});

// The paths fail for different reasons, such as an unknown name or a paint that is not
// hexadecimal. The encoded slashes keep the client from resolving the `..` before it sends the
// path.
test.each([
  'icons/pictogram-regular-none.png',
  'art/none.png',
  'cars/sedan/zzzzzz/side.png',
  '..%2Fapp%2FIcon%2Fback.png',
])('there is no picture at %s', async (path) =>
  expect((await fetchPicture(`${host}/${path}`)).status).toBe(404),
);

// A `width` above the drawing's own changes nothing, so 5000 still gives 1200. The text `wide`
// becomes NaN, fails the service's `>= 16` check and counts as no limit.
test.each([
  ['art/coffee.png?width=240', 240],
  ['cars/suv/2f5f9e/side.png', 640],
  ['scenes/coast.jpg?width=5000', 1200],
  ['scenes/coast.jpg?width=wide', 1200],
])('a browser gets %s as WebP, %i pixels wide', async (path, width) => {
  const { type, bytes } = await fetchPicture(`${host}/${path}`, 'image/avif,image/webp,*/*');
  expect(type).toBe('image/webp');
  expect(await sharp(bytes).metadata()).toMatchObject({ format: 'webp', width });
  // The same address without WebP in `accept` must not return the WebP picture that was cached
  // just before.
  expect((await fetchPicture(`${host}/${path}`)).type).not.toBe('image/webp');
});

test('a car is drawn in its own paint, and its cropped picture has no margin', async () => {
  const carRef = { brand: '현대', model: '아반떼', year: 2024 };
  const doorOf = async (paint: string) => {
    const { bytes } = await fetchPicture(pictureUrl(request, { scene: 'coast', carRef, paint }));
    const door = { left: 500, top: 600, width: 1, height: 1 };
    const [red, , blue] = await sharp(bytes).extract(door).raw().toBuffer();
    // The order of two channels is enough to tell the paints apart: `#2f5f9e` has red 47 and blue
    // 158, `#b33a34` has red 179 and blue 52.
    return red! > blue! ? 'red' : 'blue';
  };
  expect([await doorOf('#2f5f9e'), await doorOf('#b33a34')]).toEqual(['blue', 'red']);

  const { bytes } = await fetchPicture(carPictureUrl(request, 501).replace('.png', '_crop.png'));
  const { width, height } = await sharp(bytes).metadata();
  expect(width / height).toBeCloseTo(980 / 289, 1);
});

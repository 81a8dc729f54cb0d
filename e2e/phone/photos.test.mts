import assert from 'node:assert/strict';

import type { Phone } from './driver/phone';
import { HOME, walk, walkOnAndroid } from './driver/walk';

const WRITER = { member: 'hong@example.com', link: 'kavrin://community/write/1/13' };
const NEAR = { name: 'near.jpg' };
const FAR = { name: 'far.jpg', isInCloud: true };

const seePhotos = (phone: Phone, count: number) =>
  phone.waitFor(
    () => phone.findAll('사진 삭제', { includeHidden: true }).length === count,
    `${count} photos in the post`,
  );

walk("photos from the cloud show a loading sign, and a message if they can't be loaded", async (launch) => {
  const phone = await launch({ ...WRITER, photos: [NEAR, FAR] });
  await phone.type('제목', '주말 세차');
  await phone.tap('사진 첨부');
  await phone.see('불러오는 중');
  await seePhotos(phone, 2);
  await phone.seeNo('불러오는 중');

  await phone.setOnline(false);
  await phone.tap('사진 첨부');
  await phone.see(/불러올 수 없는 사진이 있습니다/);
  await phone.seeNo('불러오는 중');
  await phone.setOnline(true);
  phone.device.photos = [NEAR];
  await phone.tap('사진 첨부');
  await seePhotos(phone, 3);
});

walkOnAndroid('the photo picker opens again after the system has ended the app behind it', async (launch) => {
  const phone = await launch({ ...WRITER, photos: [NEAR, FAR] });
  await phone.type('제목', '주말 세차');
  phone.device.isShortOfMemory = true;
  await phone.goToBackground();
  await phone.tap('사진 첨부');

  phone.device.isShortOfMemory = false;
  phone.device.photos = [NEAR];
  await phone.restart({ link: WRITER.link });
  await phone.tap('이어서 작성');
  await phone.tap('사진 첨부');
  await seePhotos(phone, 1);
});

walkOnAndroid(
  'the photo picker opens again after the system has destroyed the activity behind it',
  async (launch) => {
    const phone = await launch({ ...WRITER, photos: [NEAR] });
    phone.device.isShortOfMemory = true;
    await phone.tap('사진 첨부');
    phone.device.isShortOfMemory = false;
    assert.deepEqual(phone.calls('CodePush', 'restartApp'), []);
    await phone.recreateActivity();
    assert.deepEqual(phone.calls('CodePush', 'restartApp'), [[false]]);

    await phone.reload();
    await phone.see(HOME);
    await phone.openLink(WRITER.link);
    await phone.tap('사진 첨부');
    await seePhotos(phone, 1);
  },
);

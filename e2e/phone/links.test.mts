import assert from 'node:assert/strict';

import { MEMBER, SAMPLES, getExpectedText } from '../sampleAddresses';
import { HOME, walk, walkOnAndroid, walkOnIos } from './driver/walk';
import { SCREEN } from './fakes/device';

/** Restart the app after this many links. With many open screens, the test would get slow. */
const LINKS_PER_RUN = 5;

/** Milliseconds in which a new screen slides in and its lists measure themselves. */
const ARRIVAL = 600;

/** The size of an Android tablet. The test below uses one for members. */
const TABLET = { ...SCREEN, width: 800, height: 1280 };

for (const member of [MEMBER, undefined]) {
  walk(`every link opens its screen for a ${member ? 'member' : 'guest'}`, async (launch, system) => {
    const screen = member && system === 'android' ? TABLET : SCREEN;
    const phone = await launch({ member, screen });
    await phone.see(HOME);
    const faults: string[] = [];
    for (const [index, sample] of SAMPLES.entries()) {
      const note = (fault: unknown) => faults.push(`${sample.address}: ${fault}`);
      const link = `kavrin:/${sample.address}`;
      if (index % LINKS_PER_RUN === LINKS_PER_RUN - 1) await phone.restart({ link });
      else await phone.openLink(link);
      await phone.see(new RegExp(getExpectedText(sample, member))).catch(note);
      if (sample.pageShows) await phone.page().catch(note);
      await phone.wait(ARRIVAL);
      phone.unnamedControls().forEach(note);
      phone.layoutFaults().forEach(note);
    }
    assert.deepEqual(faults, []);
    const missed = phone.service.requests.filter(({ status }) => status === 404);
    assert.deepEqual(
      missed.map(({ url }) => url.href),
      [],
    );
  });
}

walk('a link to the host for app links opens its screen', async (launch) => {
  const phone = await launch();
  await phone.see(HOME);
  await phone.openLink('http://link.kavrin.localhost:8080/consulting/landing');
  await phone.see('구매 상담 신청하기');
});

walk('a link to another site opens inside the app, with the host as its title', async (launch) => {
  for (const address of [
    'http://www.elsewhere.localhost:8080/x?play.google.com',
    'http://www.elsewhere.localhost:8080needToken@www.kavrin.localhost:8080/x',
  ]) {
    const phone = await launch({ link: `kavrin://web/${encodeURIComponent(address)}/고객센터` });
    await phone.see(/elsewhere\.localhost:8080$/);
    assert.equal(phone.shows('고객센터'), false);
    assert.deepEqual(phone.openedOutside, []);
  }
});

walkOnIos('a link opens only once, also after the app has returned to the foreground', async (launch) => {
  const phone = await launch({ link: 'http://kavrin.localhost/consulting/landing' });
  await phone.see('구매 상담 신청하기');
  for (const link of ['http://kavrin.localhost/emailLogin', undefined]) {
    await phone.goToBackground();
    if (link) await phone.openLink(link);
    await phone.comeToFront();
    await phone.see('아이디 찾기');
  }
  assert.deepEqual(phone.calls('LinkingManager', 'openURL'), []);
});

walkOnIos(
  'after an installation from an advertisement, its link opens once the user has answered the question about tracking',
  async (launch) => {
    const phone = await launch({ deferredLink: 'kavrin://consulting/landing' });
    await phone.see(HOME);
    // The system's question about tracking covers the app for a moment.
    await phone.goToBackground();
    await phone.comeToFront();
    await phone.see('구매 상담 신청하기');
  },
);

walkOnAndroid(
  'the link of an advertisement only opens at the first launch, which does not wait for it',
  async (launch) => {
    const phone = await launch({ isFirst: true, deferredLink: 'kavrin://consulting/landing' });
    await phone.see('구매 상담 신청하기');
    await phone.restart({ deferredLink: 'kavrin://consulting/landing' });
    await phone.see(/권한을 안내드립니다/);
    assert.equal(phone.calls('FBAppLink', 'fetchDeferredAppLink').length, 1);
  },
);

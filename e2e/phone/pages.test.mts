import assert from 'node:assert/strict';

import { HOME, walk, walkOnAndroid } from './driver/walk';

const SITE = 'http://www.kavrin.localhost:8080';
const linkTo = (address: string) => `kavrin://web/${encodeURIComponent(address)}`;

type Session = { token: string | null };

walk("the service's page gets the member's session, and another company's page does not", async (launch) => {
  const phone = await launch({ member: 'hong@example.com', link: linkTo(`${SITE}/event/a`) });
  const page = await phone.page();
  const { token } = page.received().at(-1) as Session;
  assert.ok(token);
  assert.equal((await phone.sent('/event/a')).headers.cookie, `token=${token};`);

  await page.followLink('http://www.elsewhere.localhost:8080/');
  assert.equal((page.received().at(-1) as Session).token, null);
});

walkOnAndroid(
  "the back key steps through a page's history, whose addresses its messages leave alone",
  async (launch) => {
    const phone = await launch();
    await phone.see(HOME);
    await phone.openLink(linkTo(`${SITE}/ads/hyundai-capital`));
    const page = await phone.page();
    await page.followLink('/ads/hyundai-capital/directEstimate');
    await page.post({ target: 'navigationStateChange' });
    assert.equal(phone.shows('빠른 렌트/리스'), false);

    await phone.pressBack();
    assert.equal(page.url(), page.source.url);
    // Only the way back from that very address gives this title.
    await phone.see('빠른 렌트/리스');

    await phone.pressBack();
    await phone.see(HOME);
  },
);

import assert from 'node:assert/strict';

import { MEMBER, SAMPLES, textFor } from '../sampleAddresses';
import { HOME, walk } from './driver/walk';

for (const member of [MEMBER, undefined]) {
  walk(`every link opens its screen for a ${member ? 'member' : 'visitor'}`, async (launch) => {
    const phone = await launch({ member });
    await phone.see(HOME);
    for (const sample of SAMPLES) {
      await phone.openLink(sample.address.slice(1));
      await phone.see(new RegExp(textFor(sample, member)));
      if (sample.pageShows) await phone.page();
    }
    const missed = phone.service.requests.filter(({ status }) => status === 404);
    assert.deepEqual(
      missed.map(({ url }) => url.href),
      [],
    );
  });
}

walk("a link of the service's link host opens its screen too", async (launch) => {
  const phone = await launch();
  await phone.see(HOME);
  await phone.openLink('http://link.kavrin.localhost:8080/consulting/landing');
  await phone.see('구매 상담 신청하기');
});

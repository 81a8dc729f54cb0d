import assert from 'node:assert/strict';

import { walk } from './driver/walk';

walk('the results of a filter are searched again when the app comes back', async (launch) => {
  const phone = await launch({ link: 'kavrin://search/1' });
  await phone.see('가격대 최소');
  await phone.tap('왜건');
  await phone.tap(/^[1-9]\d*대 모델보기$/);
  await phone.see('왜건 조건 삭제');

  const countSearches = () =>
    phone.requests('car/search/normal').filter(({ query }) => query.has('query_order')).length;
  assert.equal(countSearches(), 1);
  await phone.goToBackground();
  await phone.comeToFront();
  await phone.waitFor(() => countSearches() === 2, 'a second search');
});

walk('a tap never opens a car of the filter before', async (launch) => {
  const phone = await launch({ link: 'kavrin://search/1' });
  await phone.see('가격대 최소');
  await phone.tap('컨버터블');
  await phone.tap('8대 모델보기');
  await phone.see('M40i');
  await phone.pressBack();
  await phone.tap('컨버터블');
  const release = phone.holdReplies('car/search/normal');
  await phone.tap('왜건');
  await phone.tap(/모델보기$/);
  await phone.see('왜건 조건 삭제');
  await phone.tapSameSpot();
  assert.ok(phone.shows('왜건 조건 삭제'));
  release();
  await phone.tap(/^320d/);
  await phone.seeNo('왜건 조건 삭제');
});

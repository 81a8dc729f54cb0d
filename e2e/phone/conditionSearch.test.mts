/*
 * Checks the car search: how filter, results and requests stay in step when the app returns, loses
 * its connection, or gets a second filter from a link or push.
 */
import assert from 'node:assert/strict';

import { walk } from './driver/walk';

walk('the results of a filter reload when the app returns to the foreground', async (launch) => {
  const phone = await launch({ link: 'kavrin://search/1' });
  await phone.see('가격대 최소');
  await phone.tap('왜건');
  // The pattern demands a count above zero, so the tap waits until the number of matching cars is
  // known.
  await phone.tap(/^[1-9]\d*대 모델보기$/);
  await phone.see('왜건 조건 삭제');

  const countSearches = () =>
    phone.requests('car/search/normal').filter(({ query }) => query.has('query_order')).length;
  assert.equal(countSearches(), 1);
  await phone.goToBackground();
  await phone.comeToFront();
  await phone.waitFor(() => countSearches() === 2, 'a second search');
});

walk('while new results are loading, only cars that still match the filter can be opened', async (launch) => {
  const linkTo = (bodyStyle: string) =>
    `kavrin://nonElectricSearchResult?carType=${encodeURIComponent(JSON.stringify([bodyStyle]))}`;
  const phone = await launch({ link: linkTo('컨버터블') });
  const visitCar = async () => {
    await phone.tap({ role: 'button', name: /^M40i/ });
    await phone.seeNo('판매 중만 보기');
    await (await phone.page()).post({ target: 'back' });
    await phone.see('판매 중만 보기');
  };
  await visitCar();
  // The filter is unchanged, so its cars must stay open to visits although the repeated search has
  // no answer yet.
  const release = phone.holdReplies('car/search/normal');
  await visitCar();
  await visitCar();

  await phone.openLink(linkTo('왜건'));
  // The old car was at this spot, but it does not match the new filter, so the tap must not open
  // it.
  await phone.tapSameSpot();
  // With a keyboard connected to the phone, the user can also reach hidden buttons.
  const [former] = phone.findAll({ role: 'button', name: /^M40i/ }, { includeHidden: true });
  // Sends the click straight to the hidden button, because a simulated finger could not reach it.
  phone.renderer.fire(former!, 'topClick');
  await phone.wait(600);
  assert.ok(phone.shows('판매 중만 보기'));
  release();
  await phone.see(/^320d/);
});

walk('after the results have failed to load, the filter still works', async (launch) => {
  const phone = await launch({ link: 'kavrin://search/1' });
  await phone.see('가격대 최소');
  await phone.tap('왜건');
  await phone.see(/^[1-9]\d*대 모델보기$/);
  // The connection drops after the count has loaded, so it is the search for results that fails.
  await phone.setOnline(false);
  await phone.tap(/^[1-9]\d*대 모델보기$/);
  await phone.see('다시 검색');
  await phone.setOnline(true);
  await phone.goBack();
  await phone.tap(/^[1-9]\d*대 모델보기$/);
  await phone.see(/^320d/);
});

walk('a push opens results with its own filter, and keeps the filter of the user', async (launch) => {
  const phone = await launch({ link: 'kavrin://search/1' });
  await phone.see('가격대 최소');
  await phone.tap('디젤');
  await phone.tap('48대 모델보기');
  await phone.tap({ role: 'checkbox', name: '판매 중만 보기' });
  const carTypes = encodeURIComponent(JSON.stringify(['컨버터블', '쿠페']));
  await phone.tapPush({ deeplink: `kavrin://nonElectricSearchResult?from=push&carType=${carTypes}` });
  await phone.see(/^M40i/);
  // The user's checkbox belongs to the first filter and must not add a state to the search of the
  // push.
  assert.equal(phone.requests('car/search/normal').at(-1)?.query.has('state'), false);
  await phone.tap('컨버터블 조건 삭제');
  await phone.seeNo(/^M40i/);
  await phone.see(/^CLE 200 쿠페/);
  await phone.goBack();
  // The count of 48 returns, so removing a condition in the results of the push has not touched
  // the user's filter.
  await phone.see('48대 모델보기');
});

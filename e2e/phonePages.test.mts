import assert from 'node:assert/strict';
import { test } from 'node:test';

import { openApp, VISITOR } from './appPage.mts';
import { press, see } from './steps.mts';
import { createReplaceAddressScript } from '../src/core/web/pageScripts';

/**
 * The phone tests can't run hosted pages. So this test opens one in a browser tab, which behaves like a phone's web
 * view.
 */
test('after a login from a consultation, the form keeps its choices, and the back button skips the page for guests', async () => {
  const { page, service } = await openApp('/tos', VISITOR);
  const addressFor = (visitor: string) =>
    `http://www.kavrin.localhost:${service.port}/consulting?id_cargrade=1029&pay_type=1&${visitor}`;
  await page.goto(addressFor('user_type=0'));
  await press(page, '다음');
  const region = page.getByLabel('지역');
  await region.selectOption('인천');
  await press(page, '로그인');

  await page.evaluate(createReplaceAddressScript(addressFor('token=kavrin-member-1&id_user=1')));
  await see(page, /길동.*님, .* 번호로 연락드려요/);
  await see(page, '2 / 2');
  assert.equal(await region.inputValue(), '인천');
  await page.goBack();
  await see(page, '1 / 2');
  await page.goBack();
  assert.match(page.url(), /\/tos$/);
});

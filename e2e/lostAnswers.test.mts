import { test } from 'node:test';

import { openApp, RETURNING_VISITOR, untilAlone } from './appPage.mts';
import { accountSendings } from './sendings/accounts.mts';
import { cafeSendings } from './sendings/cafes.mts';
import { communitySendings } from './sendings/community.mts';
import { comparisonSendings } from './sendings/compare.mts';
import { pointSendings } from './sendings/points.mts';
import { signUpSendings } from './sendings/signUp.mts';
import { switchSendings } from './sendings/switches.mts';
import { see } from './steps.mts';
import { losingFirstAnswer } from './troubles';

// A new kind of sending gets a row there.
const SENDINGS = [
  ...accountSendings,
  ...cafeSendings,
  ...communitySendings,
  ...comparisonSendings,
  ...pointSendings,
  ...signUpSendings,
  ...switchSendings,
];

/** For the addresses of a line such as "POST v7/community/:type". */
const toPattern = (line: string) => new RegExp(`${line.replace(/^\w+ /, '').replaceAll(/:\w+/g, '[^/]+')}$`);

for (const { name, member, address, request, perform, says } of SENDINGS) {
  void test(`the first answer to ${name} is lost, and the app finds out`, async () => {
    const { page, service } = await openApp(address, {
      member,
      stored: RETURNING_VISITOR,
      overrides: [losingFirstAnswer(request)],
    });
    // What the member had before is read beside the request. It has to be read before the request is carried out.
    await page.route(toPattern(request), async (route) => {
      if (route.request().method() !== 'GET') await untilAlone(page);
      await route.continue();
    });
    await perform(page, service);
    await see(page, says);
  });
}

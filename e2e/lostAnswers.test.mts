import { test } from 'node:test';

import { openApp, RETURNING_VISITOR, delayUntilOthersAnswered } from './appPage.mts';
import { accountSendings } from './sendings/accounts.mts';
import { cafeSendings } from './sendings/cafes.mts';
import { communitySendings } from './sendings/community.mts';
import { comparisonSendings } from './sendings/compare.mts';
import { pointSendings } from './sendings/points.mts';
import { signUpSendings } from './sendings/signUp.mts';
import { switchSendings } from './sendings/switches.mts';
import { see } from './steps.mts';
import { loseFirstAnswer } from './troubles';

// When you add a new kind of request that changes something, add a row to one of these lists.
const SENDINGS = [
  ...accountSendings,
  ...cafeSendings,
  ...communitySendings,
  ...comparisonSendings,
  ...pointSendings,
  ...signUpSendings,
  ...switchSendings,
];

for (const { name, member, address, request, perform, says } of SENDINGS) {
  void test(`if the first answer to ${name} is lost, the app finds out whether the server has made the change`, async () => {
    const { page, service } = await openApp(address, {
      member,
      stored: RETURNING_VISITOR,
      overrides: [loseFirstAnswer(request)],
    });
    await delayUntilOthersAnswered(page, request);
    await perform(page, service);
    await see(page, says);
  });
}

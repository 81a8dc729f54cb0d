/*
 * Opens each sample address in one running app and presses the back key until the home appears or
 * the app hands the key to the system. The second variant lets the member's session end while the
 * screen is open.
 */
import assert from 'node:assert/strict';

import { SAMPLES } from '../sampleAddresses';
import { signIn } from './driver/signIn';
import { HOME, walkOnAndroid } from './driver/walk';
import { endSessions } from '../../service/members';

const ARRIVAL = 1000;
const HOUR = 3_600_000;

/** From every screen, this many presses of the back key must be enough to leave the app or to reach the home. */
const MOST_PRESSES = 6;

for (const [who, isMember] of [
  ['a guest', false],
  ['a member whose session expires there', true],
]) {
  walkOnAndroid(`from every address, the back key leads ${who} home or out of the app`, async (launch) => {
    const phone = await launch();
    const countExits = () => phone.calls('DeviceEventManager', 'invokeDefaultBackPressHandler').length;
    const traps: string[] = [];
    for (const { address } of SAMPLES) {
      if (isMember) {
        // The previous round has ended the session, so each address needs a new login.
        await phone.openLink('emailLogin');
        await signIn(phone);
      }
      await phone.openLink(`kavrin:/${address}`);
      await phone.wait(ARRIVAL);
      if (isMember) {
        endSessions(phone.service);
        await phone.goToBackground();
        await phone.wait(HOUR);
        await phone.comeToFront();
        await phone.wait(ARRIVAL);
      }
      // The calls add up over all addresses, so only those after this point count.
      const exits = countExits();
      const isOut = () => phone.shows(HOME) || countExits() > exits;
      for (let presses = 0; presses < MOST_PRESSES && !isOut(); presses += 1) {
        await phone.pressBack();
        await phone.wait(ARRIVAL);
      }
      // Collecting the addresses lets one run report every dead end, not just the first.
      if (!isOut()) traps.push(address);
    }
    assert.deepEqual(traps, []);
  });
}

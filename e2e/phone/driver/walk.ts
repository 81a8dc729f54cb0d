import { test } from 'node:test';

import { launchPhone, type LaunchOptions } from './launch';
import type { Phone } from './phone';
import type { System } from '../fakes/device';

type Launch = (options?: LaunchOptions) => Promise<Phone>;
type Steps = (launch: Launch, system: System) => Promise<void>;

/** A text that only the home tab shows. */
export const HOME = '상담없이 직접 계산하기';

/**
 * Milliseconds to wait after the last step of a test. The steps may have started something that fails a little later.
 */
const FINAL_WAIT = 1000;

/** Defines a test for each of the systems. `npm run test:phone -- --system ios` runs only those for iOS. */
function defineWalk(systems: System[], name: string, steps: Steps): void {
  const onlySystem = process.env.PHONE_SYSTEM;
  for (const system of systems.filter((each) => !onlySystem || each === onlySystem)) {
    void test(`${system}: ${name}`, async (context) => {
      const phones: Phone[] = [];
      await steps(async (options = {}) => {
        const phone = await launchPhone(system, options, (close) => context.after(close));
        phones.push(phone);
        return phone;
      }, system);
      for (const phone of phones) await phone.wait(FINAL_WAIT);
    });
  }
}

/** Defines a "walk": a test that uses the app on a simulated phone, as a user would. It runs on Android and on iOS. */
export const walk = (name: string, steps: Steps) => defineWalk(['android', 'ios'], name, steps);
export const walkOnAndroid = (name: string, steps: Steps) => defineWalk(['android'], name, steps);
export const walkOnIos = (name: string, steps: Steps) => defineWalk(['ios'], name, steps);

import { test } from 'node:test';

import { launchOn, type LaunchOptions } from './launch';
import type { Phone } from './phone';
import type { System } from '../fakes/device';

type Launch = (options?: LaunchOptions) => Promise<Phone>;
type Steps = (launch: Launch, system: System) => Promise<void>;

/** A text that only the home tab shows. */
export const HOME = '상담없이 직접 계산하기';

/** Time after a walk's last step, in which what it has set going can still fail. */
const AFTERMATH = 1000;

function walkOn(systems: System[], name: string, steps: Steps): void {
  const only = process.env.PHONE_SYSTEM;
  for (const system of systems.filter((each) => !only || each === only)) {
    void test(`${system}: ${name}`, async (context) => {
      const phones: Phone[] = [];
      await steps(async (options = {}) => {
        const phone = await launchOn(system, options, (close) => context.after(close));
        phones.push(phone);
        return phone;
      }, system);
      for (const phone of phones) await phone.wait(AFTERMATH);
    });
  }
}

/** A test that runs once on each system. */
export const walk = (name: string, steps: Steps) => walkOn(['android', 'ios'], name, steps);
export const walkOnAndroid = (name: string, steps: Steps) => walkOn(['android'], name, steps);
export const walkOnIos = (name: string, steps: Steps) => walkOn(['ios'], name, steps);

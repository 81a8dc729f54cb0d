import type { Scene } from './camera';
import { launchPhone } from '../e2e/phone/driver/launch';
import { SCREEN, type System } from '../e2e/phone/fakes/device';
import { photograph } from '../e2e/phone/picture/photograph';

const MEMBER = 'hong@example.com';

/**
 * Opens each scene in the phone simulation of `e2e/phone/`, taps the views with the given texts or labels one after the
 * other, and returns a PNG of each scene.
 */
export async function takePhoneScreenshots(
  system: System,
  scenes: Scene[],
  taps: readonly string[],
): Promise<Buffer[]> {
  const shots: Buffer[] = [];
  for (const { address, viewport, isMember, email = MEMBER, isFirstVisit, wait } of scenes) {
    const closeFunctions: (() => Promise<void>)[] = [];
    const options = {
      link: `kavrin:/${address}`,
      member: isMember ? email : undefined,
      isFirst: isFirstVisit,
      screen: { ...SCREEN, ...viewport },
      // A test would fail on a crash report. Here the screenshot matters more.
      expectedReports: /./,
    };
    const phone = await launchPhone(system, options, (close) => closeFunctions.push(close));
    await phone.wait(wait);
    for (const tap of taps) await phone.tap(tap);
    shots.push(await photograph(phone));
    for (const close of closeFunctions) await close();
  }
  return shots;
}

import type { Scene } from './camera';
import { launchOn } from '../e2e/phone/driver/launch';
import { SCREEN, type System } from '../e2e/phone/fakes/device';
import { photograph } from '../e2e/phone/picture/photograph';

const MEMBER = 'hong@example.com';

/** Opens each scene in the phone run, taps what is named, and returns a PNG of each. */
export async function takePhonePictures(
  system: System,
  scenes: Scene[],
  taps: readonly string[],
): Promise<Buffer[]> {
  const shots: Buffer[] = [];
  for (const { address, viewport, isMember, email = MEMBER, isFirstVisit, wait } of scenes) {
    const endings: (() => Promise<void>)[] = [];
    const options = {
      link: `kavrin:/${address}`,
      member: isMember ? email : undefined,
      isFirst: isFirstVisit,
      screen: { ...SCREEN, ...viewport },
      expectedReports: /./,
    };
    const phone = await launchOn(system, options, (close) => endings.push(close));
    await phone.wait(wait);
    for (const tap of taps) await phone.tap(tap);
    shots.push(await photograph(phone));
    for (const close of endings) await close();
  }
  return shots;
}

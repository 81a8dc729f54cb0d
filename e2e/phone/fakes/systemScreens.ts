import type { Device } from './device';

/** Milliseconds until the user closes the screen. */
const OPEN_TIME = 400;

/**
 * Creates a native method that opens a screen of the system above the app, such as the photo picker. The method returns the
 * answer when the screen closes. The test fails if the app opens a second one meanwhile. On iOS that would never appear, and
 * the app would wait for its answer forever.
 */
export const createSystemScreenMethod =
  <Args extends unknown[], Answer>(device: Device, name: string, answer: (...args: Args) => Answer) =>
  async (...args: Args): Promise<Awaited<Answer>> => {
    if (device.systemScreen) device.fail(`${name} can't show above ${device.systemScreen}.`);
    device.systemScreen = name;
    await new Promise<void>((resolve) => void device.clock.after(OPEN_TIME, resolve));
    device.systemScreen = undefined;
    return await answer(...args);
  };

import type { Device } from './device';

/** How long somebody looks at it, in milliseconds. */
const VISIT = 400;

/**
 * Something that the system shows above the app, such as its photo picker, and that answers when it closes. It shows
 * one thing at a time: on iOS a second one never appears, and whoever waits for it waits for ever.
 */
export const onSystemScreen =
  <Args extends unknown[], Answer>(device: Device, name: string, answer: (...args: Args) => Answer) =>
  async (...args: Args): Promise<Awaited<Answer>> => {
    if (device.systemScreen) device.fail(`${name} can't show above ${device.systemScreen}.`);
    device.systemScreen = name;
    await new Promise<void>((resolve) => void device.clock.after(VISIT, resolve));
    device.systemScreen = undefined;
    return await answer(...args);
  };

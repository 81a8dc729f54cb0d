/*
 * Checks the order and the loss of queued calls with small fake SDKs, one that loads and one that
 * is refused.
 */
import { createSdkQueue } from './sdkQueue';

beforeEach(() => jest.spyOn(console, 'warn').mockReturnValue());

test('queued calls run in order once the SDK is loaded, also after a call that fails', async () => {
  const heard: string[] = [];
  const queue = createSdkQueue(async () => ({
    say: (word: string) => {
      if (word === 'bad') throw new Error('not understood');
      heard.push(word);
    },
  }));
  const say = (...words: string[]) => words.forEach((word) => queue.call((sdk) => sdk.say(word)));

  say('first', 'bad', 'second');
  expect(heard).toEqual([]);
  await queue.load();
  say('bad', 'third');
  // The first three calls wait for the load, the last two run directly. "bad" throws before it is
  // recorded, and the calls behind it still run.
  expect(heard).toEqual(['first', 'second', 'third']);
});

test('if the SDK cannot be loaded, all calls are dropped', async () => {
  const queue = createSdkQueue<object>(() => Promise.reject(new Error('blocked')));
  const call = jest.fn();
  queue.call(call);
  await queue.load();
  queue.call(call);
  expect(call).not.toHaveBeenCalled();
});

import { EventEmitter, once } from 'node:events';
import { setTimeout as sleep } from 'node:timers/promises';

import { features } from '../service/features';
import { refuse, type Route, type ServiceReply } from '../service/http';

type Answer = () => Promise<ServiceReply>;

const carriedOut = async (answer: Answer) => void (await answer());

/** What can become of a request that changes something. */
export const TROUBLES = {
  'answer is lost': async (answer: Answer) => (await carriedOut(answer), { isCutOff: true }),
  'never arrives': () => ({ isCutOff: true }),
  'work is followed by an error': async (answer: Answer) => (
    await carriedOut(answer),
    refuse(500, 'Internal Server Error')
  ),
  'is refused': () => refuse(500, 'Internal Server Error'),
  /** The app gives up after ten seconds. */
  'answer is late': async (answer: Answer) => {
    const reply = await answer();
    await sleep(12_000);
    return reply;
  },
  'is slow': async (answer: Answer) => (await sleep(1500), answer()),
};

export type Trouble = keyof typeof TROUBLES;

/**
 * An override for one request of the stand-in service, written like its line there: "POST v7/community/:type". The
 * trouble can be changed while the app is open.
 */
export function troubled(line: string, trouble?: Trouble) {
  const [method, path] = line.split(' ');
  const route = features.find((one) => one.method === method && one.path === path);
  if (!route) throw new Error(`The service has no line for ${line}.`);
  const state = { trouble };
  const override: Route = {
    ...route,
    handle: async (request) => {
      const answer = async () => route.handle(request);
      return state.trouble ? TROUBLES[state.trouble](answer) : answer();
    },
  };
  return { state, override };
}

/** The same, but only the first answer is lost. */
export function losingFirstAnswer(line: string) {
  const { state, override } = troubled(line, 'answer is lost');
  const handle: Route['handle'] = (request) => {
    const reply = override.handle(request);
    state.trouble = undefined;
    return reply;
  };
  return { ...override, handle };
}

/** The first request is carried out at once, and answered on `release`. */
export function holdingFirstAnswer(line: string) {
  const { override } = troubled(line);
  const gate = new EventEmitter();
  const [asked, released] = [once(gate, 'ask'), once(gate, 'release')];
  const handle: Route['handle'] = async (request) => {
    const reply = await override.handle(request);
    // Only the first one is listened for.
    if (gate.emit('ask')) await released;
    return reply;
  };
  return { override: { ...override, handle }, asked, release: () => gate.emit('release') };
}

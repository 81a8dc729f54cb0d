import { EventEmitter, once } from 'node:events';
import { setTimeout as sleep } from 'node:timers/promises';

import { features } from '../service/features';
import { refuse, type Route, type ServiceReply } from '../service/http';

/** Lets the stand-in service do what the request asks for, and returns its reply. */
type CarryOut = () => Promise<ServiceReply>;

/** What can go wrong with a request that changes something. In some cases the service still makes the change. */
export const TROUBLES = {
  'answer is lost': async (carryOut: CarryOut) => {
    await carryOut();
    return { isCutOff: true };
  },
  'never arrives': () => ({ isCutOff: true }),
  'work is followed by an error': async (carryOut: CarryOut) => {
    await carryOut();
    return refuse(500, 'Internal Server Error');
  },
  'is refused': () => refuse(400, ''),
  /** The app stops waiting after ten seconds. */
  'answer is late': async (carryOut: CarryOut) => {
    const reply = await carryOut();
    await sleep(12_000);
    return reply;
  },
  'is slow': async (carryOut: CarryOut) => {
    await sleep(1500);
    return carryOut();
  },
};

export type Trouble = keyof typeof TROUBLES;

/**
 * Returns an override for one route of the stand-in service, such as "POST v7/community/:type". It handles requests as
 * usual, but with the trouble in `state`. A test can change that while the app is open.
 */
export function createTroubledRoute(request: string, trouble?: Trouble) {
  const [method, path] = request.split(' ');
  const route = features.find((each) => each.method === method && each.path === path);
  if (!route) throw new Error(`The service has no line for ${request}.`);
  const state = { trouble };
  const override: Route = {
    ...route,
    handle: async (request) => {
      const carryOut = async () => route.handle(request);
      return state.trouble ? TROUBLES[state.trouble](carryOut) : carryOut();
    },
  };
  return { state, override };
}

/** Returns an override for one route. The service carries out the first request, but the app never gets its answer. */
export function loseFirstAnswer(request: string) {
  const { state, override } = createTroubledRoute(request, 'answer is lost');
  const handle: Route['handle'] = (request) => {
    const reply = override.handle(request);
    state.trouble = undefined;
    return reply;
  };
  return { ...override, handle };
}

/**
 * Returns an override for one route. The service carries out the first request at once, but answers only when the test
 * calls `release`. `asked` resolves when that request has been received.
 */
export function holdFirstAnswer(request: string) {
  const { override } = createTroubledRoute(request);
  const gate = new EventEmitter();
  const [asked, released] = [once(gate, 'ask'), once(gate, 'release')];
  const handle: Route['handle'] = async (received) => {
    const reply = await override.handle(received);
    // `emit` returns true only for the first request, since `once` has removed the listener after that.
    const isFirstRequest = gate.emit('ask');
    if (isFirstRequest) await released;
    return reply;
  };
  return { override: { ...override, handle }, asked, release: () => gate.emit('release') };
}

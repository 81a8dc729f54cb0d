import { AxiosError, type AxiosResponse, type InternalAxiosRequestConfig } from 'axios';

import { memberLeftAction, successLoginAction } from '@/core/session/authSlice';
import { errorReporter } from '@/platform/errorReporter';
import { store } from '@/shell/store';
import { describeFailure, OWN_FAULT, UNKNOWN_END } from '@/ui/overlays/showFailure';
import { sessionOf } from '@test/signInAs';

import { trackOwnRecords } from './ownRecords';
import { judgeOutcome, createDeviceMark, MayHaveArrived, sendChange, sendOnce, sendOnPress } from './sending';
import { sendSwitch } from './sendSwitch';

const refusal = (status: number) =>
  new AxiosError('refused', '', undefined, null, { status, data: {} } as AxiosResponse);
const LOST = new AxiosError('timeout', AxiosError.ECONNABORTED);

const signIn = (userId: number) => store.dispatch(successLoginAction(sessionOf(userId)));

/** How a sending ended, in a word. Whoever is asked sends it all the same. */
const endOf = (sending: Promise<unknown>) =>
  sending.then(
    (result) => `done: ${result}`,
    async (failure: Error) => {
      if (!(failure instanceof MayHaveArrived)) return failure.name;
      await failure.allow();
      return `asks: ${failure.found}`;
    },
  );

/** Gives one answer after the other, and the last one for ever. */
function answering(...answers: unknown[]) {
  return jest.fn(async () => {
    const answer = answers.length > 1 ? answers.shift() : answers[0];
    if (answer instanceof Error) throw answer;
    return answer;
  });
}

describe('a change', () => {
  const yes = () => true;
  const fails = () => Promise.reject(LOST);

  test.each<[string, unknown[], (() => boolean | Promise<boolean>) | undefined, string, number]>([
    ['an answer', ['fine'], undefined, 'done: fine', 1],
    ['a lost answer', [LOST, 'fine'], undefined, 'done: fine', 2],
    ['a gateway that waited in vain', [refusal(504), 'fine'], undefined, 'done: fine', 2],
    ['two lost answers', [LOST], yes, 'UnknownEnd', 2],
    ['a refusal', [refusal(400)], undefined, 'AxiosError', 1],
    ['a refusal of what was done before', [LOST, refusal(409)], yes, 'done: undefined', 2],
    ['a refusal, and nobody can tell why', [LOST, refusal(409)], fails, 'AxiosError', 2],
    ['an expired session', [refusal(401)], yes, 'AxiosError', 1],
    ['a fault of the app', [new TypeError()], yes, 'TypeError', 1],
  ])('after %s', async (_, answers, wasDone, end, times) => {
    const request = answering(...answers);
    expect(await endOf(wasDone ? sendChange(request, wasDone) : sendChange(request))).toBe(end);
    expect(request).toHaveBeenCalledTimes(times);
  });

  test('that disturbs somebody goes out once', async () => {
    const request = answering(LOST, 'fine');
    expect([await endOf(sendOnPress(request)), request.mock.calls.length]).toEqual(['UnknownEnd', 1]);
  });

  test('goes out again for its member, but never in the name of another', async () => {
    const endsWith = async (failure: Error, userId: number) => {
      signIn(7);
      const request = answering('fine').mockImplementationOnce(async () => {
        await Promise.resolve();
        signIn(userId);
        throw failure;
      });
      return [await endOf(sendChange(request)), request.mock.calls.length];
    };
    for (const failure of [refusal(401), LOST]) {
      expect(await endsWith(failure, 7)).toEqual(['done: fine', 2]);
      expect(await endsWith(failure, 8)).toEqual(['MemberHasLeft', 1]);
    }
  });
});

describe('a switch', () => {
  const turn = () => new Promise((done) => setImmediate(done));

  /** A switch that is off, and a server that answers when the test says so. */
  function setUp(thing: string) {
    const state = { isShownOn: false, sent: [] as boolean[] };
    let end: (isFine: boolean) => void;
    const tap = () => {
      const wanted = !state.isShownOn;
      const request = () => {
        state.sent.push(wanted);
        return new Promise<string>((resolve, reject) => {
          end = (isFine) => (isFine ? resolve('fine') : reject(refusal(500)));
        });
      };
      const show = (isOn: boolean) => (state.isShownOn = isOn);
      return endOf(sendSwitch({ thing, before: !wanted, wanted, show, request }));
    };
    const answer = (isFine: boolean) => (end(isFine), turn());
    return { state, tap, answer };
  }

  test.each([
    [true, true, 'done: fine', false],
    [false, true, 'done: fine', false],
    [true, false, 'AxiosError', true],
    [false, false, 'AxiosError', false],
  ])(
    'turned on (%s), then off (%s) before the answer, is %s and ends as the server has it',
    async (isFirstFine, isLastFine, howItEnds, isOn) => {
      const { state, tap, answer } = setUp('hasty');
      void tap();
      await turn();
      void tap();
      void tap();
      const end = tap();
      await turn();
      expect(state).toEqual({ isShownOn: false, sent: [true] });
      await answer(isFirstFine);
      expect(state).toEqual({ isShownOn: false, sent: [true, false] });
      await answer(isLastFine);
      expect(await end).toBe(howItEnds);
      expect(state.isShownOn).toBe(isOn);
    },
  );

  test('sends no tap that waits in the name of the next member, and works when its own comes back', async () => {
    signIn(1);
    const { state, tap, answer } = setUp('left');
    void tap();
    await turn();
    void tap();
    signIn(2);
    await answer(true);
    expect(state.sent).toEqual([true]);
    signIn(1);
    void tap();
    await turn();
    expect(state.sent).toEqual([true, true]);
  });
});

test.each([
  ['a refusal', 400, undefined, undefined, 'refused'],
  ['a refusal, whatever has come', 409, {}, {}, 'refused'],
  ['an error, and nothing has come', 500, null, null, 'refused'],
  ['an error that followed on the work', 500, {}, {}, 'arrived'],
  ['an error, and something had come before the press', 500, {}, null, 'unknown'],
  ['an error, and nobody knows what was there before', 500, undefined, null, 'unknown'],
  ['an error, and nobody can look', 500, undefined, undefined, 'unknown'],
  ['no answer, and it has come', undefined, undefined, {}, 'arrived'],
  ['no answer, and nothing has come yet', undefined, null, null, 'unknown'],
])('after %s a creation is judged', (_, status, sinceWriting, sincePress, end) => {
  expect(judgeOutcome(status, sinceWriting, sincePress)).toBe(end);
});

describe('what must not exist twice', () => {
  beforeEach(() => void signIn(1));

  /** A server with the member's texts in two places. `request` is what becomes of the next one. */
  function setUp(thing: string) {
    const texts = [{ id: 4, place: 'here' }];
    const store = (place = 'here') => void texts.unshift({ id: texts[0]!.id + 1, place });
    const server = { request: async (): Promise<void> => store(), read: async () => [...texts] };
    const own = trackOwnRecords(
      thing,
      () => server.read(),
      ({ id }) => id,
    );
    const mark = createDeviceMark(thing);
    const press = (isHarmless = false) =>
      endOf(
        sendOnce({
          request: () => server.request().then(() => 'fine'),
          before: own,
          findNewer: async (before) => (await own.findNewer(before, ({ place }) => place === 'here'))?.id,
          mark,
          isHarmless,
        }),
      );
    const write = async () => {
      own.prepare();
      await new Promise(setImmediate);
    };
    const send = (isHarmless = false) => write().then(() => press(isHarmless));
    const lose = async (...written: string[]) => {
      written.forEach((place) => store(place));
      throw LOST;
    };
    return {
      server,
      store,
      write,
      press,
      send,
      lose,
      readMark: mark.read,
      isMarked: async () => !!(await mark.read()),
    };
  }

  test.each([
    ['is found after a lost answer', ['here'], LOST, 'done: 5', false],
    ['is found when an error follows on it', ['here'], refusal(500), 'done: 5', false],
    ['is not taken for what was there before', [], LOST, 'UnknownEnd', true],
    ['is not taken for something in another place', ['there'], LOST, 'UnknownEnd', true],
    ['is told after a refusal', [], refusal(400), 'AxiosError', false],
    ['is told after an error', [], refusal(500), 'AxiosError', false],
  ])('%s', async (name, written, failure, end, marked) => {
    const { server, store, send, isMarked } = setUp(name);
    server.request = async () => {
      written.forEach(store);
      throw failure;
    };
    expect([await send(), await isMarked()]).toEqual([end, marked]);
  });

  const fail = () => Promise.reject(refusal(500));

  test('is not taken for the one that was sent before it, nor asked about because of that one', async () => {
    const { server, write, press, send, isMarked } = setUp('second');
    const { request } = server;
    // A form may read what was there while the first is still on its way.
    server.request = () => write().then(request);
    expect(await send()).toBe('done: fine');
    await new Promise(setImmediate);
    server.request = fail;
    expect([await press(), await isMarked()]).toEqual(['AxiosError', false]);
    server.request = request;
    expect(await press()).toBe('done: fine');
  });

  test('is not taken for what another device has sent meanwhile', async () => {
    const { server, store, write, press } = setUp('elsewhere');
    const { request } = server;
    await write();
    store();
    server.request = fail;
    expect(await press()).toBe('AxiosError');
    server.request = request;
    expect(await press()).toBe('done: fine');
  });

  test('goes out again only after a question when an error followed on it and nobody could look', async () => {
    const { server, store, write, press } = setUp('blind');
    const { read } = server;
    await write();
    server.request = async () => {
      store();
      server.read = () => Promise.reject(LOST);
      return fail();
    };
    expect(await press()).toBe('UnknownEnd');
    server.read = read;
    expect(await press()).toBe('asks: 5');
  });

  test('is found after a lost answer, though it was there at once: the list before it was read first', async () => {
    const { server, write, press, lose } = setUp('at once');
    await write();
    const { read } = server;
    server.read = () => new Promise(setImmediate).then(read);
    server.request = () => lose('here');
    expect(await press()).toBe('done: 5');
  });

  test.each([
    ['still tells what was there before', false, 'done: 5'],
    ['may have seen the new one already', true, 'UnknownEnd'],
  ])('waits for no list: a slow one %s', async (_, isLate, end) => {
    const { server, press, lose } = setUp(`slow ${isLate}`);
    const { read } = server;
    const before = await read();
    let answer: () => void = () => undefined;
    server.read = () => new Promise((resolve) => (answer = () => resolve(isLate ? read() : before)));
    const hasLeft = new Promise<void>((resolve) => {
      server.request = () => (resolve(), lose('here'));
    });
    const ending = press();
    await hasLeft;
    server.read = read;
    answer();
    expect(await ending).toBe(end);
    if (isLate) expect(await press()).toBe('asks: undefined');
  });

  test.each([
    ['nothing could be read before', true],
    ['what was there before was read late', false],
  ])('is not taken for an older one after a plain error when %s', async (name, isDown) => {
    const { server, press, readMark } = setUp(name);
    const { read, request } = server;
    let answer: () => void = () => undefined;
    server.read = () =>
      isDown ? Promise.reject(LOST) : new Promise((resolve) => (answer = () => resolve(read())));
    let refuse: () => void = () => undefined;
    const hasLeft = new Promise<void>((resolve) => {
      server.request = () => new Promise((_, reject) => (resolve(), (refuse = () => reject(refusal(500)))));
    });
    const ending = press();
    await hasLeft;
    answer();
    server.read = read;
    await new Promise(setImmediate);
    // The app may be closed before the request has ended.
    expect(await readMark()).toEqual(isDown ? {} : { before: 4 });
    refuse();
    expect(await ending).toBe('UnknownEnd');
    server.request = request;
    expect([await press(true), await press()]).toEqual(['done: fine', 'done: fine']);
  });

  test.each([
    ['has arrived late', ['here'], false, 'asks: 5'],
    ['has arrived late', ['here'], true, 'asks: 5'],
    ['is still missing', [], false, 'asks: undefined'],
    ['is still missing', [], true, 'done: fine'],
  ])('%s at the next press (%j), which asks; harmless: %s', async (_, late, isHarmless, end) => {
    const { server, store, send, lose } = setUp(`late ${late.length} ${isHarmless}`);
    const { request } = server;
    server.request = lose;
    expect(await send(isHarmless)).toBe('UnknownEnd');
    late.forEach(store);
    server.request = request;
    expect([await send(isHarmless), await send(isHarmless)]).toEqual([end, 'done: fine']);
  });

  test('that goes out all the same is judged like any other', async () => {
    const { server, send, lose } = setUp('both');
    server.request = lose;
    expect([await send(), await send(), await send()]).toEqual([
      'UnknownEnd',
      'asks: undefined',
      'UnknownEnd',
    ]);
    server.request = () => lose('here');
    expect([await send(), await send()]).toEqual(['asks: undefined', 'done: 5']);
  });

  test('is marked for its member alone', async () => {
    signIn(21);
    const { server, lose, send } = setUp('purchase');
    server.request = lose;
    expect(await send()).toBe('UnknownEnd');
    const isMarkedFor = async (userId: number) => (signIn(userId), setUp('purchase').isMarked());
    expect([await isMarkedFor(22), await isMarkedFor(21)]).toEqual([false, true]);
  });
});

test("an answer says nothing to the next member, and its caller's `finally` runs", async () => {
  signIn(1);
  let answer: (value: string) => void = () => undefined;
  const end = endOf(sendChange(() => new Promise<string>((resolve) => (answer = resolve))));
  await Promise.resolve();
  signIn(2);
  store.dispatch(memberLeftAction());
  answer('fine');
  expect(await end).toBe('MemberHasLeft');
});

test("the app's own faults are told as such, and every failure is reported without what was sent", async () => {
  const report = jest.spyOn(errorReporter, 'captureException').mockReturnValue();
  const tell = (request: () => Promise<unknown>) =>
    sendChange(request).then(
      () => describeFailure(new RangeError('after the request'), 'refused'),
      (failure: unknown) => describeFailure(failure, 'refused'),
    );
  const config = { method: 'post', url: 'v7/post?token=1', data: 'secret' } as InternalAxiosRequestConfig;
  const fault = new TypeError('of the code');
  expect([
    await tell(() => Promise.reject(fault)),
    await tell(async () => 'fine'),
    await tell(() => Promise.reject(new AxiosError('timeout', AxiosError.ECONNABORTED, config))),
    await tell(() => Promise.reject(refusal(400))),
  ]).toEqual([OWN_FAULT, OWN_FAULT, UNKNOWN_END, 'refused']);
  expect(report.mock.calls.map(([failure]) => String(failure))).toEqual([
    'TypeError: of the code',
    'RangeError: after the request',
    'FailedRequest: POST v7/post timeout',
  ]);
  report.mockRestore();
});

import { AxiosError, type AxiosResponse, type InternalAxiosRequestConfig } from 'axios';

import { otherMemberAction, successLoginAction } from '@/core/session/authSlice';
import { errorReporter } from '@/platform/errorReporter';
import { store } from '@/shell/store';
import { describeFailure, OWN_FAULT, UNKNOWN_END } from '@/ui/overlays/tellFailure';

import { EarlierArrived, isGone, sendChange, sendOnce, UnknownEnd } from './sending';
import { sendSwitch } from './sendSwitch';

const refusal = (status: number) =>
  new AxiosError('refused', '', undefined, null, { status, data: {} } as AxiosResponse);
const LOST = new AxiosError('timeout', AxiosError.ECONNABORTED);

const signIn = (userId: number) =>
  store.dispatch(successLoginAction({ userId, accessToken: `token ${userId}` } as never));

/** How a sending ended, in a word. */
const endOf = (sending: Promise<unknown>) =>
  sending.then(
    (result) => `done: ${result}`,
    (failure: unknown) => {
      if (failure instanceof EarlierArrived) return `earlier: ${failure.found}`;
      if (!(failure instanceof UnknownEnd)) return 'refused';
      return failure.isMissing ? 'held back' : 'unknown';
    },
  );

describe('a change', () => {
  const yes = async () => true;
  const no = async () => false;
  const fails = () => Promise.reject(LOST);

  test.each([
    ['an answer', 'fine', no, 'done: fine'],
    ['a lost answer, and the server has it', LOST, yes, 'done: undefined'],
    ['a lost answer, and the server has it not', LOST, no, 'unknown'],
    ['a lost answer and a lost look', LOST, fails, 'unknown'],
    ['a lost answer that nothing can be asked about', LOST, undefined, 'unknown'],
    ['a gateway that waited in vain', refusal(504), no, 'unknown'],
    ['a refusal of what was done before', refusal(404), yes, 'done: undefined'],
    ['a refusal', refusal(400), no, 'refused'],
    ['an expired session', refusal(401), yes, 'refused'],
  ])('after %s', async (_, answer, isDone, end) => {
    const request = async () => {
      if (answer instanceof Error) throw answer;
      return answer;
    };
    expect(await endOf(sendChange({ request, isDone }))).toBe(end);
  });

  test('goes out again if its member has a newer session by then, but never in the name of another', async () => {
    const request = jest.fn(async () => 'fine');
    const refuseWhileSigningIn = (userId: number) =>
      request.mockImplementationOnce(async () => {
        await Promise.resolve();
        signIn(userId);
        throw refusal(401);
      });
    signIn(7);
    refuseWhileSigningIn(7);
    expect(await endOf(sendChange({ request }))).toBe('done: fine');
    refuseWhileSigningIn(8);
    void sendChange({ request });
    await new Promise(setImmediate);
    expect(request).toHaveBeenCalledTimes(3);
  });

  test('is gone when the server has no such record, or one that says so', async () => {
    expect(await isGone(Promise.reject(refusal(404)))).toBe(true);
    expect(await isGone(Promise.resolve('deleted'), (state) => state === 'deleted')).toBe(true);
    expect(await isGone(Promise.resolve('open'), (state) => state === 'deleted')).toBe(false);
    await expect(isGone(Promise.reject(LOST))).rejects.toBe(LOST);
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
    [true, false, 'refused', true],
    [false, false, 'refused', false],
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

describe('what must not exist twice', () => {
  /** A server with numbered texts. The line to it can lose answers, whole requests, or everything. */
  function setUp(thing: string, options: { isPaid?: boolean } = {}) {
    const texts: string[] = ['hello'];
    const line = {
      trouble: '' as '' | 'lost' | 'missing' | 'overtaken' | 'error' | 'dead spot' | 'dead',
      canLook: true,
    };
    const look = async () => {
      if (line.trouble === 'dead') throw LOST;
      if (!line.canLook) throw refusal(500);
    };
    const send = (body: string, maySendAgain?: boolean) =>
      endOf(
        sendOnce<string, number, number>({
          thing,
          body,
          readBefore: () => look().then(() => texts.length),
          request: async (text) => {
            if (line.trouble === 'missing') throw LOST;
            if (line.trouble === 'error') throw refusal(500);
            const place = texts.push(text) - 1;
            if (line.trouble === 'overtaken') throw refusal(409);
            if (line.trouble === 'dead spot') line.trouble = 'dead';
            if (line.trouble) throw LOST;
            return place;
          },
          find: async (text, before) => {
            await look();
            const place = texts.indexOf(text, before);
            return place < 0 ? undefined : place;
          },
          maySendAgain,
          ...options,
        }),
      );
    return { texts, line, send };
  }

  test('is found after a lost answer', async () => {
    const { texts, line, send } = setUp('lost');
    line.trouble = 'lost';
    expect(await send('hello')).toBe('done: 1');
    expect(texts).toEqual(['hello', 'hello']);
  });

  test('is never taken for what was there before', async () => {
    const { texts, line, send } = setUp('missing');
    line.trouble = 'missing';
    expect(await send('hello')).toBe('unknown');
    line.trouble = '';
    expect(await send('hello', false)).toBe('held back');
    expect(await send('hello')).toBe('done: 1');
    expect(texts).toEqual(['hello', 'hello']);
  });

  test('is looked for first at the next press, and stays as it is when something else was typed since', async () => {
    const { texts, line, send } = setUp('dead spot');
    line.trouble = 'dead spot';
    expect(await send('one')).toBe('unknown');
    expect(await send('one')).toBe('unknown');
    line.trouble = '';
    expect(await send('two')).toBe('earlier: 1');
    expect(texts).toEqual(['hello', 'one']);
    expect(await send('two')).toBe('done: 2');
  });

  test('is found when its second request is refused because the first was only late', async () => {
    const { line, send } = setUp('late');
    line.trouble = 'missing';
    expect(await send('one')).toBe('unknown');
    line.trouble = 'overtaken';
    expect(await send('one')).toBe('done: 1');
  });

  test('goes out though nothing can be looked up, unless it costs points', async () => {
    for (const [isPaid, ends] of [
      [false, ['done: 1', 'unknown', 'done: 3']],
      [true, ['refused', 'refused', 'refused']],
    ] as const) {
      const { line, send } = setUp(`unseen ${isPaid}`, { isPaid });
      line.canLook = false;
      const first = await send('one');
      line.trouble = 'lost';
      const second = await send('two');
      line.trouble = '';
      expect([first, second, await send('two')]).toEqual(ends);
    }
  });

  test('is sent once when another screen asks for it before its end, and keeps nobody else waiting', async () => {
    const { texts, send } = setUp('under way');
    const ends = [send('one'), send('one')];
    // By now it waits for its answer.
    await Promise.resolve();
    ends.push(send('one'), setUp('something else').send('one'));
    expect(await Promise.all(ends)).toEqual(['done: 1', 'unknown', 'unknown', 'done: 1']);
    expect(texts).toEqual(['hello', 'one']);
  });

  test('is remembered for each member', async () => {
    const { texts, line, send } = setUp('purchase', { isPaid: true });
    const endsOf = async (userId: number, trouble: typeof line.trouble) => {
      signIn(userId);
      line.trouble = trouble;
      const end = await send(`of ${userId}`);
      line.trouble = '';
      return end;
    };
    expect(await endsOf(21, 'dead spot')).toBe('unknown');
    expect(await endsOf(22, '')).toBe('done: 2');
    expect(await endsOf(21, '')).toBe('done: 1');
    expect(texts).toEqual(['hello', 'of 21', 'of 22']);
  });

  test('is refused by an error that left nothing behind', async () => {
    const { line, send } = setUp('error');
    line.trouble = 'error';
    expect(await send('one')).toBe('refused');
    line.trouble = '';
    expect(await send('two')).toBe('done: 1');
  });
});

test('an answer says nothing to the next member', async () => {
  signIn(1);
  let answer: (value: string) => void = () => undefined;
  const end = jest.fn();
  void sendChange({ request: () => new Promise<string>((resolve) => (answer = resolve)) }).then(end, end);
  signIn(2);
  store.dispatch(otherMemberAction());
  answer('fine');
  await new Promise((done) => setImmediate(done));
  expect(end).not.toHaveBeenCalled();
});

test("the app's own faults are told as such, and every failure is reported without what was sent", async () => {
  const report = jest.spyOn(errorReporter, 'captureException').mockReturnValue();
  const tell = (request: () => Promise<unknown>) =>
    sendChange({ request }).then(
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

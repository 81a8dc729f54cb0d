import { runInNewContext } from 'node:vm';

import { NAVIGATION_STATE_SCRIPT } from './pageScripts';

test("the app gets one message for each change of the page's history, after the change", () => {
  const told: string[] = [];
  const page: Record<string, unknown> = {
    address: '/list',
    ReactNativeWebView: { postMessage: (text: string) => told.push(`${page.address} ${text}`) },
    addEventListener: (_: string, listener: () => void) => (page.goBack = listener),
    history: {
      pushState: (_state: unknown, _title: string, address: string) => (page.address = address),
      replaceState: () => undefined,
    },
  };
  page.window = page;
  const run = (script: string) => runInNewContext(script, page);

  run(NAVIGATION_STATE_SCRIPT);
  run(NAVIGATION_STATE_SCRIPT);
  expect(run('isNativeApp')).toBe(true);
  run("history.pushState(null, '', '/detail')");
  run('goBack()');
  const message = JSON.stringify({ target: 'navigationStateChange' });
  expect(told).toEqual([`/detail ${message}`, `/detail ${message}`]);
});

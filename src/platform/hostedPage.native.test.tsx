/*
 * Checks which page hears a message, and when a load counts as failed. A fake web view keeps its
 * latest props, so that tests can fire its events by hand. It also records injected scripts, which
 * then run in a minimal page.
 */
import { runInNewContext } from 'node:vm';

import { act, render } from '@testing-library/react-native';
import { createRef, type Ref } from 'react';
import type { WebViewProps } from 'react-native-webview';

import type { HostedPageHandle } from './hostedPage';
import { HostedPage } from './hostedPage.native';
import { ANSWER_TIMEOUT } from './useAnswerTimeout';

/**
 * Jest moves `jest.mock` above the imports, and lets its factory use outer variables like these
 * because their names start with `mock`.
 */
const mockInject = jest.fn<void, [string]>();
const mockWebView = { props: {} as WebViewProps };

jest.mock('react-native-webview', () => {
  const { useImperativeHandle } = jest.requireActual<typeof import('react')>('react');
  return {
    WebView: ({ ref, ...props }: { ref: Ref<unknown> }) => {
      mockWebView.props = props;
      useImperativeHandle(ref, () => ({ injectJavaScript: mockInject }));
      return null;
    },
  };
});

/** Runs the script in a page at this origin, and returns the messages that the page has received. */
function hearAt(origin: string): string[] {
  const heard: string[] = [];
  // Needs an earlier `post`, whose script is the last one injected. The context has a `document`
  // but no `window`, so `MESSAGE_TARGET` must be 'document', as it is on platforms other than iOS.
  runInNewContext(mockInject.mock.calls.at(-1)![0], {
    location: { origin },
    document: { dispatchEvent: ({ data }: { data: string }) => heard.push(data) },
    MessageEvent: function MessageEvent(this: { data: string }, _type: string, { data }: { data: string }) {
      this.data = data;
    },
  });
  return heard;
}

test('a message reaches only a page of the origin that it was sent to', () => {
  const page = createRef<HostedPageHandle>();
  render(<HostedPage ref={page} url="https://www.kavrin.example/event" />);
  // The quotes and the line break would end the script's string literal early if the text were not
  // escaped again.
  const message = JSON.stringify({ token: 'abc', name: '"따옴표"\n' });
  page.current!.post(message, 'https://www.kavrin.example/event?step=2');

  expect(hearAt('https://www.kavrin.example')).toEqual([message]);
  expect(hearAt('https://other.example')).toEqual([]);
});

const report = (name: 'onLoadProgress' | 'onHttpError', nativeEvent: object) =>
  mockWebView.props[name]?.({ nativeEvent } as never);

// Progress 0.1 is below the limit of 0.15, so the timeout reports one error, while 0.2 cancels it.
// Status 502 reports its error at once, and progress 1 then prevents a second one from the
// timeout. Status 404 is below 500, so it reports none.
test.each([
  ['never answers', 1, () => report('onLoadProgress', { progress: 0.1 })],
  ['answers slowly', 0, () => report('onLoadProgress', { progress: 0.2 })],
  [
    'is down',
    1,
    () => [report('onHttpError', { statusCode: 502 }), report('onLoadProgress', { progress: 1 })],
  ],
  [
    'has no such page',
    0,
    () => [report('onHttpError', { statusCode: 404 }), report('onLoadProgress', { progress: 1 })],
  ],
])('if the host %s, the number of reported errors is %i', async (_, failures, answer) => {
  // Must come before `render`, so that the answer timeout starts on the fake clock.
  jest.useFakeTimers();
  const onError = jest.fn();
  render(<HostedPage url="https://www.kavrin.example/event" onError={onError} />);
  answer();
  await act(() => jest.advanceTimersByTimeAsync(ANSWER_TIMEOUT));
  expect(onError).toHaveBeenCalledTimes(failures);
  jest.useRealTimers();
});

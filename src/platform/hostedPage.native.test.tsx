import { runInNewContext } from 'node:vm';

import { render } from '@testing-library/react-native';
import { createRef, type Ref } from 'react';

import type { HostedPageHandle } from './hostedPage';
import { HostedPage } from './hostedPage.native';

const mockInject = jest.fn<void, [string]>();

jest.mock('react-native-webview', () => {
  const { useImperativeHandle } = jest.requireActual<typeof import('react')>('react');
  return {
    WebView: ({ ref }: { ref: Ref<unknown> }) => {
      useImperativeHandle(ref, () => ({ injectJavaScript: mockInject }));
      return null;
    },
  };
});

/** Runs the script in a page at the given origin and tells what the page heard. */
function hearAt(origin: string): string[] {
  const heard: string[] = [];
  runInNewContext(mockInject.mock.calls.at(-1)![0], {
    location: { origin },
    document: { dispatchEvent: ({ data }: { data: string }) => heard.push(data) },
    MessageEvent: function MessageEvent(this: { data: string }, _type: string, { data }: { data: string }) {
      this.data = data;
    },
  });
  return heard;
}

test('a message reaches the page that it was meant for, and no page that has taken its place', () => {
  const page = createRef<HostedPageHandle>();
  render(<HostedPage ref={page} url="https://www.kavrin.example/event" />);
  const message = JSON.stringify({ token: 'abc', name: '"따옴표"\n' });
  page.current!.post(message, 'https://www.kavrin.example/event?step=2');

  expect(hearAt('https://www.kavrin.example')).toEqual([message]);
  expect(hearAt('https://other.example')).toEqual([]);
});

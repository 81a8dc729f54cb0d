import { useImperativeHandle, useLayoutEffect } from 'react';

import type { HostedPageProps } from '@/platform/hostedPage';

/** What the screen last handed to its page, and what it has asked of it. */
export const mockPage = {
  props: {} as HostedPageProps,
  handle: { goBack: jest.fn(), post: jest.fn(), runScript: jest.fn(), scrollToTop: jest.fn() },
};

/** Stands in for the web view: tests mock `@/platform/hostedPage` with this module. */
export function HostedPage({ ref, ...props }: HostedPageProps) {
  useLayoutEffect(() => {
    mockPage.props = props;
  });
  useImperativeHandle(ref, () => mockPage.handle);
  return null;
}

import { useEffect, useImperativeHandle, useLayoutEffect } from 'react';

import type { HostedPageProps } from '@/platform/hostedPage';

/** What the screen last handed to its page, and what it has asked of it. */
export const mockPage = {
  props: {} as HostedPageProps,
  /** Called for each new web view. */
  onMount: jest.fn(),
  handle: {
    goBack: jest.fn(),
    post: jest.fn(),
    runScript: jest.fn(),
    scrollToTop: jest.fn(),
    comeBack: jest.fn(),
  },
};

/** Stands in for the web view: tests mock `@/platform/hostedPage` with this module. */
export function HostedPage({ ref, ...props }: HostedPageProps) {
  useLayoutEffect(() => {
    mockPage.props = props;
  });
  useEffect(() => mockPage.onMount(), []);
  useImperativeHandle(ref, () => mockPage.handle);
  return null;
}

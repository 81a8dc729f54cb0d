import { useEffect, useImperativeHandle, useLayoutEffect } from 'react';

import type { HostedPageProps } from '@/platform/hostedPage';

/** The last props that a screen has passed to its hosted page, and mocks of the functions that it calls on the page. */
export const mockPage = {
  props: {} as HostedPageProps,
  /** Called whenever a web view mounts. */
  onMount: jest.fn(),
  handle: {
    goBack: jest.fn(),
    post: jest.fn(),
    runScript: jest.fn(),
    scrollToTop: jest.fn(),
    comeBack: jest.fn(),
  },
};

/** Replaces the web view. Tests mock `@/platform/hostedPage` with this module. */
export function HostedPage({ ref, ...props }: HostedPageProps) {
  useLayoutEffect(() => {
    mockPage.props = props;
  });
  useEffect(() => mockPage.onMount(), []);
  useImperativeHandle(ref, () => mockPage.handle);
  return null;
}

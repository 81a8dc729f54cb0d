import { useState, type ReactNode } from 'react';

import { HostedPage, type HostedPageProps } from '@/platform/hostedPage';
import { ScreenHeader } from '@/ui/headers/ScreenHeader';
import { LoadingDim } from '@/ui/overlays/LoadingDim';
import { ErrorScreen } from '@/ui/screens/ErrorScreen';

type Props = HostedPageProps & {
  /** The way back is a button of the page: without the page the app offers one. */
  hasOwnHeader?: boolean;
  /** Where that leads, if not one screen back. */
  leave?: () => void;
  /** What the app lays over the page. */
  children?: ReactNode;
};

/** The hosted page that a screen exists for. When it can't be loaded, the error page offers to try again. */
export function ScreenPage({ hasOwnHeader, leave, onError, children, ...page }: Props) {
  const [failedUrl, setFailedUrl] = useState<string>();

  if (failedUrl === page.url) {
    return (
      <>
        {hasOwnHeader && <ScreenHeader handleLeftClick={leave} />}
        <ErrorScreen type="network" resetError={() => setFailedUrl(undefined)} />
      </>
    );
  }
  return (
    <>
      <HostedPage
        renderLoading={() => <LoadingDim />}
        {...page}
        onError={() => {
          setFailedUrl(page.url);
          onError?.();
        }}
      />
      {children}
    </>
  );
}

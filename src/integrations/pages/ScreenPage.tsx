import { useState, type ReactNode } from 'react';
import { Platform } from 'react-native';

import { push } from '@/core/navigation/navigation';
import { WEB } from '@/core/navigation/routeNames';
import { HostedPage, type HostedPageProps } from '@/platform/hostedPage';
import { ScreenHeader } from '@/ui/headers/ScreenHeader';
import { useKeyboardOverlap } from '@/ui/keyboard/keyboard';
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
  const overlap = useKeyboardOverlap();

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
        onOpenWindow={(url) => push(WEB, { url })}
        {...page}
        // Of the web views only that of iOS makes room for the keyboard in every version.
        style={[page.style, Platform.OS === 'android' && { marginBottom: overlap }]}
        onError={() => {
          setFailedUrl(page.url);
          onError?.();
        }}
      />
      {children}
    </>
  );
}

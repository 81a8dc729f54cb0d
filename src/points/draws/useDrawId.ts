import { useEffect, useState } from 'react';
import { Linking } from 'react-native';

import { isWeb } from '@/core/config/platformFlags';
import { useRouteParams } from '@/core/navigation/useRouteParams';
import { getQueryValue } from '@/core/utils';
import { callSdkForResult } from '@/platform/callSdkForResult';

function readEventId(link: string | null | undefined): number | undefined {
  const id = Number(getQueryValue(link, 'eventId') || NaN);
  return Number.isFinite(id) ? id : undefined;
}

/** The draw to show: the route's, or else that of the link which has started the app. */
export function useDrawId(): string | number {
  const { eventId } = useRouteParams<'Benefit'>();
  const [launchId, setLaunchId] = useState<number>();

  useEffect(() => {
    // The route has what the browser's address names, and a visit may have begun with another draw.
    if (isWeb) return;
    void callSdkForResult(() => Linking.getInitialURL()).then((link) => setLaunchId(readEventId(link)));
  }, []);

  return eventId ?? launchId ?? 0;
}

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

/** Returns the ID of the draw from the route or, if the route has none, from the link that has started the app. */
export function useDrawId(): string | number {
  const { eventId } = useRouteParams<'Benefit'>();
  const [launchId, setLaunchId] = useState<number>();

  useEffect(() => {
    if (isWeb) return; // In a browser, the route already has the ID from the address.
    void callSdkForResult(() => Linking.getInitialURL()).then((link) => setLaunchId(readEventId(link)));
  }, []);

  return eventId ?? launchId ?? 0;
}

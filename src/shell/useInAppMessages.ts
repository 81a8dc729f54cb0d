import { useEffect, useEffectEvent, useState } from 'react';

import { sendLogEvent } from '@/core/analytics/eventLog';
import { useIsLoggedIn } from '@/core/session/useIsLoggedIn';
import { storage } from '@/core/state/storage';
import { useAppSelector } from '@/core/state/store';
import { chooseInAppMessage } from '@/integrations/messages/chooseInAppMessage';
import { InAppMessageModal } from '@/integrations/messages/InAppMessageModal';
import {
  useFetchInAppMessageInfo,
  useFetchInAppMessageList,
} from '@/integrations/messages/inAppMessageQueries';

const DISMISSED = 'inapp_disabled';

const readDismissed = async (): Promise<string[]> => JSON.parse((await storage.getItem(DISMISSED)) || '[]');

async function dismiss(routeName: string): Promise<void> {
  await storage.setItem(DISMISSED, JSON.stringify([...(await readDismissed()), routeName]));
}

/**
 * Shows signed-out users the message of the first screen that has one. Returns what to call with the
 * name of each route that the user reaches.
 */
export function useInAppMessages(): (routeName: string) => Promise<void> {
  const isLoggedIn = useIsLoggedIn();
  const test = useAppSelector((state) => state.orvik.variable.inAppMessage?.test);
  const [routeKey, setRouteKey] = useState('');
  const enabledRoutes = useFetchInAppMessageList();
  const { data: messages } = useFetchInAppMessageInfo(routeKey);

  const showMessage = useEffectEvent(() => {
    const [first] = messages ?? [];
    const message = chooseInAppMessage(messages ?? [], test);
    if (!first || !message || isLoggedIn) return;
    sendLogEvent(
      { airbridge: 'view_inapp', braze: 'view_inapp' },
      { airbridge: { from: first.key, id: message.id } },
    );
    // A write that fails leaves the message to be shown once more at the next start.
    const closeFn = () => void dismiss(first.key).catch(() => undefined);
    InAppMessageModal.show({ data: message, closeFn });
  });

  // True once, for good: the query keeps the former messages while it loads those of another route. So
  // one message is shown in each run of the app.
  const hasMessages = Boolean(messages);
  useEffect(() => {
    if (hasMessages) showMessage();
  }, [hasMessages]);

  return async (routeName) => {
    const dismissed = await readDismissed();
    if (enabledRoutes?.includes(routeName) && !dismissed.includes(routeName)) setRouteKey(routeName);
  };
}

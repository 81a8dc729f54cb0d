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

/** Storage key of a list: the names of the routes whose message the user has closed. */
const DISMISSED_ROUTES = 'inapp_disabled';

async function readDismissedRoutes(): Promise<string[]> {
  const stored = await storage.getItem(DISMISSED_ROUTES);
  return JSON.parse(stored || '[]');
}

async function addDismissedRoute(routeName: string): Promise<void> {
  const routeNames = [...(await readDismissedRoutes()), routeName];
  await storage.setItem(DISMISSED_ROUTES, JSON.stringify(routeNames));
}

/**
 * Some screens have a message for guests. This shows at most one message until the app restarts. Call the returned
 * function whenever a screen opens, with the name of its route.
 */
export function useInAppMessages(): (routeName: string) => Promise<void> {
  const isLoggedIn = useIsLoggedIn();
  const testVariant = useAppSelector((state) => state.orvik.variable.inAppMessage?.test);
  const [routeKey, setRouteKey] = useState('');
  const enabledRoutes = useFetchInAppMessageList();
  const { data: messages } = useFetchInAppMessageInfo(routeKey);

  const showMessage = useEffectEvent(() => {
    const firstMessage = messages?.[0];
    const message = chooseInAppMessage(messages ?? [], testVariant);
    if (!firstMessage || !message || isLoggedIn) return;
    sendLogEvent(
      { airbridge: 'view_inapp', braze: 'view_inapp' },
      { airbridge: { from: firstMessage.key, id: message.id } },
    );
    // If this can't be stored, the next start of the app shows the message again.
    const closeFn = () => void addDismissedRoute(firstMessage.key).catch(() => undefined);
    InAppMessageModal.show({ data: message, closeFn });
  });

  // Once there are messages, this stays true, also while the query loads those of another screen. So the effect
  // shows only one message.
  const hasMessages = Boolean(messages);
  useEffect(() => {
    if (hasMessages) showMessage();
  }, [hasMessages]);

  return async (routeName) => {
    const dismissedRoutes = await readDismissedRoutes();
    const hasMessage = enabledRoutes?.includes(routeName) && !dismissedRoutes.includes(routeName);
    if (hasMessage) setRouteKey(routeName); // `useFetchInAppMessageInfo` then loads the message.
  };
}

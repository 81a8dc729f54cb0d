import {
  postOrvikFcmMessagePressed,
  postOrvikFcmMessageRead,
  requestPushOpenCount,
} from '@/integrations/device/orvikService';
import { pushMessaging, type PushData, type PushMessage } from '@/platform/push';
import { Toast, type ToastIcon } from '@/ui/overlays/Toast';

type ForwardNotification = (message: PushMessage) => void;

/** Opens the link of a tapped notification. `linkingConfig` sets this function as soon as the app can open screens. */
let forwardNotification: ForwardNotification | undefined;

/** Reports that a push was received, if it comes from the Orvik server. Other senders don't need this report. */
export async function reportReceivedPush({ agent, deviceId, messageId }: PushData = {}): Promise<void> {
  if (agent === 'orvik') await postOrvikFcmMessageRead({ deviceId, messageId });
}

/** Reports to the servers that the user has tapped the notification of a push. */
export function reportOpenedPush({ agent, id_batch_push_info, deviceId, messageId }: PushData = {}): void {
  if (id_batch_push_info) void requestPushOpenCount({ id_batch_push_info });
  if (agent === 'orvik') void postOrvikFcmMessagePressed({ deviceId, messageId });
}

/** Handles a push that arrives while the app is in the foreground. The phone shows no notification then. */
function onMessage({ data }: PushMessage): void {
  if (data?.notificationStyle === 'toast') Toast.show(data.toastMessage ?? '', data.toastIcon as ToastIcon);
  else void reportReceivedPush(data);
}

export const PushNotificationManager = {
  initialize(): void {
    pushMessaging.onMessage(onMessage);
    pushMessaging.onNotificationOpened(PushNotificationManager.onNotificationReceived);
  },

  setNotificationForwardingFunction(forward: ForwardNotification): void {
    forwardNotification = forward;
  },

  /** Called when the user taps a notification while the app is in the background. */
  onNotificationReceived(message: PushMessage): void {
    if (!forwardNotification) return;
    reportOpenedPush(message.data);
    forwardNotification(message);
  },

  /** Returns the push whose notification has launched the app, or null. */
  getInitialPushNotification: () => pushMessaging.getInitialNotification(),
};

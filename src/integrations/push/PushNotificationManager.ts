import {
  postOrvikFcmMessagePressed,
  postOrvikFcmMessageRead,
  requestPushOpenCount,
} from '@/integrations/device/orvikService';
import { pushMessaging, type PushData, type PushMessage } from '@/platform/push';
import { Toast, type ToastIcon } from '@/ui/overlays/Toast';

type ForwardNotification = (message: PushMessage) => void;

/** Opens the link of a tapped notification. The deep links hand it in once the screens are there. */
let forwardNotification: ForwardNotification | undefined;

/** Messages of the device service get a receipt when they arrive, others do not. */
export async function acknowledgeArrival({ agent, deviceId, messageId }: PushData = {}): Promise<void> {
  if (agent === 'orvik') await postOrvikFcmMessageRead({ deviceId, messageId });
}

/** The user has opened a message, and with it perhaps the app. */
export function acknowledgeOpening({ agent, id_batch_push_info, deviceId, messageId }: PushData = {}): void {
  if (id_batch_push_info) void requestPushOpenCount({ id_batch_push_info });
  if (agent === 'orvik') void postOrvikFcmMessagePressed({ deviceId, messageId });
}

/** The system shows nothing for a message that arrives while the app is in front. */
function onMessage({ data }: PushMessage): void {
  if (data?.notificationStyle === 'toast') Toast.show(data.toastMessage ?? '', data.toastIcon as ToastIcon);
  else void acknowledgeArrival(data);
}

export const PushNotificationManager = {
  initialize(): void {
    pushMessaging.onMessage(onMessage);
    pushMessaging.onNotificationOpened(PushNotificationManager.onNotificationReceived);
  },

  setNotificationForwardingFunction(forward: ForwardNotification): void {
    forwardNotification = forward;
  },

  /** The user has tapped a notification while the app ran in the background. */
  onNotificationReceived(message: PushMessage): void {
    if (!forwardNotification) return;
    acknowledgeOpening(message.data);
    forwardNotification(message);
  },

  /** The message whose notification launched the app, or null. */
  getInitialPushNotification: () => pushMessaging.getInitialNotification(),
};

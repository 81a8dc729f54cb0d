import { IN_APP_MESSAGE, IN_APP_MESSAGE_LIST, V7_2 } from '@/core/api/apiPaths';
import { apiClient, type MainApiEnvelope } from '@/core/api/http';
import { addQueryParams } from '@/core/api/urlParts';
import { isEmpty } from '@/core/utils';

/** The buttons are shown in the order of `period`. */
export type InAppMessageButton = { period: number; text: string; link: string };

export type InAppMessage = {
  id: number;
  /** The message is shown on the screen with this route name. */
  key: string;
  title: string;
  /** The variant of the A/B test to which the message belongs, such as "A". */
  environment: string;
  extra: unknown;
  banner: string;
  button: InAppMessageButton[];
};

/** Leaves out messages without a key, and fills in missing fields, so that no message can crash the app. */
export function parseInAppMessages(received: unknown): InAppMessage[] | null {
  if (!Array.isArray(received)) return null;
  return (received as (InAppMessage | null)[]).flatMap((message) => {
    if (!message?.key) return [];
    const { title, banner, button } = message;
    return { ...message, title: title ?? '', banner: banner ?? '', button: (button ?? []).filter(Boolean) };
  });
}

export const fetchInappMessageList = () =>
  apiClient.get<MainApiEnvelope<string[]>>(`${V7_2}/${IN_APP_MESSAGE_LIST}`);

export async function fetchInAppMessageInfo(key: string) {
  if (isEmpty(key)) return undefined;
  return apiClient.get<MainApiEnvelope<InAppMessage[]>>(addQueryParams(`${V7_2}/${IN_APP_MESSAGE}`, { key }));
}

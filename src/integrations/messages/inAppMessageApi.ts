import { IN_APP_MESSAGE, IN_APP_MESSAGE_LIST, V7_2 } from '@/core/api/apiPaths';
import { apiClient, type MainApiEnvelope } from '@/core/api/http';
import { addQueryParams } from '@/core/api/urlParts';
import { isEmpty } from '@/core/utils';

export type InAppMessageButton = { period: number; text: string; link: string };

export type InAppMessage = {
  id: number;
  /** Route name of the screen that the message belongs to. */
  key: string;
  title: string;
  /** Variant of the message: "A", "B" … */
  environment: string;
  extra: unknown;
  banner: string;
  button: InAppMessageButton[];
};

/** What a message leaves out counts as empty, and what is no message is passed over: an offer must not stop the app. */
export function readInAppMessages(received: unknown): InAppMessage[] | null {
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

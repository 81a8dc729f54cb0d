import { onShare } from '@/ui/share/share';

import { stringOrEmpty, type PageMessage } from './pageMessages';

/** Opens the share dialog with the link and the title from the page's message. */
export function sharePage({ eventData }: PageMessage): void {
  const url = stringOrEmpty(eventData?.url);
  if (url) void onShare({ url, title: stringOrEmpty(eventData?.message) });
}

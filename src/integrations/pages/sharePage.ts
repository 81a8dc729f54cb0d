import { onShare } from '@/ui/share/share';

import { stringOrEmpty, type PageMessage } from './pageMessages';

/** Offers the link that a page has named to other apps. */
export function sharePage({ eventData }: PageMessage): void {
  const url = stringOrEmpty(eventData?.url);
  if (url) void onShare({ url, title: stringOrEmpty(eventData?.message) });
}

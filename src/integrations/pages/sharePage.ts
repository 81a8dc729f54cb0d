import { onShare } from '@/ui/share/share';

import { textOf, type PageMessage } from './protocol';

/** Offers the link that a page has named to other apps. */
export function sharePage({ eventData }: PageMessage): void {
  const url = textOf(eventData?.url);
  if (url) void onShare({ url, title: textOf(eventData?.message) });
}

import { COMMUNITY_TOPIC_TYPE_NAME } from '@/core/config/constants';
import { settings } from '@/core/config/settings';
import type { Navigate } from '@/core/navigation/navigation';
import { COMMUNITY_DETAIL, WEB } from '@/core/navigation/routeNames';
import { APP_LINK } from '@/integrations/links/dynamicLink';
import { openLink } from '@/integrations/links/openLink';

import type { BannerLink } from './types';

/** Links to posts of the community look like "APP;board;2;1234": the post 1234, whose topic has the number 2. */
const POST_MARKER = 'APP;board';
/** Links that contain one of these texts lead to the app store, or to a screen of this app. `openLink` opens them. */
const OUTSIDE_MARKERS = [settings.linkHost, settings.storeHost, APP_LINK];

export const isPostLink = (link: BannerLink) => link.includes(POST_MARKER);

/** Opens what an ad links to: a post, the app store, a screen of the app or a web page. */
export function navigateToBanner(
  navigation: { navigate: Navigate },
  title: string,
  link: BannerLink,
  from: string | null,
): void {
  if (isPostLink(link)) {
    const postLink = link.slice(link.indexOf(POST_MARKER)); // Such as "APP;board;2;1234" or "APP;board;2;1234;notice".
    const [, , type = '', contentId, notice] = postLink.split(';');
    const typeName = notice === 'notice' ? '공지사항' : COMMUNITY_TOPIC_TYPE_NAME[Number(type)];
    navigation.navigate(COMMUNITY_DETAIL, { type, typeName, contentId, from: from ?? undefined });
    return;
  }
  if (OUTSIDE_MARKERS.some((marker) => link.includes(marker))) openLink(link);
  else navigation.navigate(WEB, { title, url: link, from: from ?? undefined });
}

import { COMMUNITY_TOPIC_TYPE_NAME } from '@/core/config/constants';
import { settings } from '@/core/config/settings';
import type { Navigate } from '@/core/navigation/navigation';
import { COMMUNITY_DETAIL, WEB } from '@/core/navigation/routeNames';
import { APP_LINK } from '@/integrations/links/dynamicLink';
import { openLink } from '@/integrations/links/openLink';

import type { BannerLink } from './types';

const POST = 'APP;board';
/** Links that contain one of these belong to the phone's system, which may bring them back to the app. */
const OUTSIDE = [settings.linkHost, settings.storeHost, APP_LINK];

/** Such a link names a post of the community. */
export const isPostLink = (link: BannerLink) => link.includes(POST);

/** Opens where a tapped banner leads: a post, an app or a store outside, or a page. */
export function navigateToBanner(
  navigation: { navigate: Navigate },
  title: string,
  link: BannerLink,
  from: string | null,
): void {
  if (isPostLink(link)) {
    const [, , type = '', contentId, notice] = link.slice(link.indexOf(POST)).split(';');
    const typeName = notice === 'notice' ? '공지사항' : COMMUNITY_TOPIC_TYPE_NAME[Number(type)];
    navigation.navigate(COMMUNITY_DETAIL, { type, typeName, contentId, from: from ?? undefined });
    return;
  }
  if (OUTSIDE.some((text) => link.includes(text))) openLink(link);
  else navigation.navigate(WEB, { title, url: link, from: from ?? undefined });
}

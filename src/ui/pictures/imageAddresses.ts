import { settings } from '@/core/config/settings';
import { escapeForPattern } from '@/core/utils';

export const getCroppedImageUrl = (url?: string) => url?.replace('.png', '_crop.png');

const { site, shortLinkSite, thumbnails } = settings.youtube;
const VIDEO_ID_IN_PAGE_ADDRESS = new RegExp(`${escapeForPattern(site)}.*(?:\\?v=|/embed/)(.{11})`);
const VIDEO_ID_IN_OTHER_LINK = new RegExp(
  `^.*(?:${shortLinkSite}/|v/|u/\\w/|embed/|watch\\?v=|&v=)([^#&?]*)`,
);

/** Returns the address of a video's preview picture. `link` can be the video's page, its player or a short link. */
export function getYoutubeThumbnailUrl(link: string): string {
  const [, id = ''] = link.match(VIDEO_ID_IN_PAGE_ADDRESS) ?? link.match(VIDEO_ID_IN_OTHER_LINK) ?? [];
  return `${thumbnails}vi/${id}/hqdefault.jpg`;
}

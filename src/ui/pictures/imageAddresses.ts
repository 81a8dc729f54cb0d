import { settings } from '@/core/config/settings';
import { escapeForPattern } from '@/core/utils';

export const getCroppedImageUrl = (url?: string) => url?.replace('.png', '_crop.png');

const { site, shortLinkSite, thumbnails } = settings.youtube;
const VIDEO_ID_OF_PAGE = new RegExp(`${escapeForPattern(site)}.*(?:\\?v=|/embed/)(.{11})`);
const VIDEO_ID_OF_LINK = new RegExp(`^.*(?:${shortLinkSite}/|v/|u/\\w/|embed/|watch\\?v=|&v=)([^#&?]*)`);

/** The picture of a video, for a link to its page, its player or a short link. */
export function getYoutubeThumbnailUrl(link: string): string {
  const [, id = ''] = link.match(VIDEO_ID_OF_PAGE) ?? link.match(VIDEO_ID_OF_LINK) ?? [];
  return `${thumbnails}vi/${id}/hqdefault.jpg`;
}

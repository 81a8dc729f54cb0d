/*
 * Serves ads in two steps. The "main" server tells which placements fit a page and its tags, each
 * with a code, a size and a number of ads. The "adNetwork" server then takes such a code and
 * returns the ads of that placement. Each ad carries an `inform` address that leads to the last
 * route, which replies with 204 and records nothing.
 */
import type { requestAdsMeasureBannerData } from '@/integrations/ads/adsApi';
import type { AdItem } from '@/integrations/ads/types';

import { getHostOrigin } from '../addresses';
import data from '../data/messages.json';
import postData from '../data/posts.json';
import { answerWithBody, answerWithData, createRoute, type Feature, type ServiceRequest } from '../http';
import { adPictureUrl } from '../pictures/urls';

/**
 * An ad without a `url` needs the `postId` of an existing post, because the lookup doesn't handle
 * a missing one. If both are given, `url` wins.
 */
type AdLink = { url?: string; postId?: number; notice?: boolean };

/** The link of an ad: a web address, or "APP;board;type;id" for a post of the community. */
function toAdLink({ url, postId, notice }: AdLink): string {
  if (url) return url;
  const post = postData.posts.find(({ id }) => id === postId)!;
  // A post with id 12 and type 3 gives "APP;board;3;12", and with `notice` set
  // "APP;board;3;12;notice".
  return ['APP', 'board', post.type, post.id, ...(notice ? ['notice'] : [])].join(';');
}

/** The ads of one placement. The query names the placement by its `code`. */
function getRequestedAds(request: ServiceRequest) {
  const placement = data.adPlacements.find(({ appCode }) => appCode === request.query.get('code'));
  // Without `ad_count` the limit becomes 0, and the reply has no ads.
  return data.ads
    .filter((ad) => ad.placement === placement?.key)
    .slice(0, Number(request.query.get('ad_count')))
    .map(({ id, title, link }) => ({
      title,
      link: toAdLink(link),
      shape_info: adPictureUrl(request, id),
      inform: `${getHostOrigin(request, 'ads')}/impression/${id}`,
    }));
}

export const ads: Feature = [
  createRoute('main', 'GET', 'v7/banner/info', ({ query }) => {
    // All three values must match exactly. `get` returns null for a missing parameter, which would
    // equal no text, hence the fallback.
    const hasInQuery = (name: string, value: string) => (query.get(name) ?? '') === value;
    const placements = data.adPlacements.filter(
      ({ locationPage, locationTag1, locationTag2 }) =>
        hasInQuery('location_page', locationPage) &&
        hasInQuery('location_tag1', locationTag1) &&
        hasInQuery('location_tag2', locationTag2),
    );
    return answerWithData<typeof requestAdsMeasureBannerData>(
      placements.map(({ appCode, width, height, count }) => ({
        code: appCode,
        size: `${width}*${height}`,
        count,
      })),
    );
  }),
  createRoute('adNetwork', 'GET', 'caulyImpress', (request) =>
    answerWithBody<{ ads: AdItem[] }>({ ads: getRequestedAds(request) }),
  ),
  createRoute('adNetwork', 'GET', 'impression/:id', () => ({ status: 204 })),
];

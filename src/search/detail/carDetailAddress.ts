import { Platform } from 'react-native';

import type { RegionSelection } from '@/cars/types';
import { getCarDetailHost } from '@/core/config/environment';

export type CarDetailParams = { id: number | string; from: string; isGallery: boolean | string };

type Visit = Partial<CarDetailParams> & {
  accessToken: string | null;
  region?: RegionSelection;
};

/**
 * The id can come from any link, and the address carries the member's token: it must not choose another
 * page. Browsers take "." and ".." as steps in the path even when they are encoded, so those are encoded twice.
 */
function toPathSegment(id: unknown): string {
  const text = String(id);
  return encodeURIComponent(/^\.\.?$/.test(text) ? text.replaceAll('.', '%2E') : text);
}

export function getCarDetailAddress({ id, isGallery, accessToken, region }: Visit): string {
  const query = Object.entries({
    token: accessToken || null,
    location: region?.city || '서울',
    city: region?.division ?? '',
    platform: Platform.OS,
    isGallery,
  }).map(([name, value]) => `${name}=${encodeURIComponent(String(value))}`);
  return `${getCarDetailHost()}/${toPathSegment(id)}?${query.join('&')}`;
}

import { Platform } from 'react-native';

import type { RegionSelection } from '@/cars/types';
import { toPathSegment } from '@/core/api/urlParts';
import { getCarDetailHost } from '@/core/config/environment';
import type { RouteParams } from '@/core/navigation/routeParams';

type AddressOptions = Partial<RouteParams['CarDetail']> & {
  accessToken: string | null;
  region?: RegionSelection;
};

/** Returns the address of the web page of a car. The price depends on the region, which is Seoul by default. */
export function getCarDetailAddress({ id, isGallery, accessToken, region }: AddressOptions): string {
  const query = Object.entries({
    token: accessToken || null,
    // In the address, `location` is the city or province, and `city` a division of it.
    location: region?.city || '서울',
    city: region?.division ?? '',
    platform: Platform.OS,
    isGallery,
  }).map(([name, value]) => `${name}=${encodeURIComponent(String(value))}`);
  return `${getCarDetailHost()}/${toPathSegment(id)}?${query.join('&')}`;
}

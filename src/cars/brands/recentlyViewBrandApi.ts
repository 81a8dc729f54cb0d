import { BRAND_RECENTLY_VIEW, V7 } from '@/core/api/apiPaths';
import { apiClient, type MainApiEnvelope } from '@/core/api/http';
import { getReplyData, getBareList } from '@/core/api/requests';
import { addQueryParams } from '@/core/api/urlParts';

import type { BrandId, RecentBrand } from './types';

const PATH = `${V7}/${BRAND_RECENTLY_VIEW}`;

export const fetchRecentlyBrandListData = (count: number) =>
  getBareList<RecentBrand>(addQueryParams(PATH, { num_brand: count }));

/** Records that the member has looked at the brand, which the server describes in return. */
export const fetchRecentlyBrandData = async (brandId: BrandId) =>
  getReplyData(await apiClient.post<MainApiEnvelope<RecentBrand>>(PATH, { id_carbrand: brandId }));

import { BRAND_RECENTLY_VIEW, V7 } from '@/core/api/apiPaths';
import { apiClient, type MainApiEnvelope } from '@/core/api/http';
import { getReplyData, getBareList } from '@/core/api/requests';
import { addQueryParams } from '@/core/api/urlParts';

import type { BrandId, RecentBrand } from './types';

const PATH = `${V7}/${BRAND_RECENTLY_VIEW}`;

export const fetchRecentlyBrandListData = (count: number) =>
  getBareList<RecentBrand>(addQueryParams(PATH, { num_brand: count }));

/** Reports to the server that the member has viewed the brand. Returns the brand. */
export const fetchRecentlyBrandData = async (brandId: BrandId) =>
  getReplyData(await apiClient.post<MainApiEnvelope<RecentBrand>>(PATH, { id_carbrand: brandId }));

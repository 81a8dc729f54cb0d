import { BRAND_RECENTLY_VIEW, V7 } from '@/core/api/apiPaths';
import { apiClient, type MainApiEnvelope } from '@/core/api/http';
import { failureAsValue } from '@/core/api/requestFailure';
import { withQuery } from '@/core/api/withQuery';

import type { BrandId, RecentBrand } from './types';

const PATH = `${V7}/${BRAND_RECENTLY_VIEW}`;

export const fetchRecentlyBrandListData = (count: number) =>
  failureAsValue(apiClient.get<RecentBrand[]>(withQuery(PATH, { num_brand: count })));

/** Records that the member has looked at the brand. */
export const fetchRecentlyBrandData = (brandId: BrandId) =>
  failureAsValue(apiClient.post<MainApiEnvelope<RecentBrand>>(PATH, { id_carbrand: brandId }));

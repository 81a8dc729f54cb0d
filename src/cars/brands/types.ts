import type { CarBrand } from '../types';

/** The fields of a brand that grids show. Of a recently viewed brand, the server sends only these. */
export type RecentBrand = Pick<CarBrand, 'id_carbrand' | 'brand' | 'logo'>;

/** The ID of a brand. An empty text is the ID of buttons that show no brand, such as "전체" (all brands). */
export type BrandId = number | '';

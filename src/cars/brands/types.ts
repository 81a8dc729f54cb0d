import type { CarBrand } from '../types';

/** What a grid shows of a brand, and all that the server tells of a recently viewed one. */
export type RecentBrand = Pick<CarBrand, 'id_carbrand' | 'brand' | 'logo'>;

/** A button that stands for no brand, such as "전체", has the empty text for its id. */
export type BrandId = number | '';

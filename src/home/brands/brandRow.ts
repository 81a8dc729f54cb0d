import type { BrandId, RecentBrand } from '@/cars/brands/types';
import { DEFAULT_IMAGE_URL } from '@/core/config/constants';

export type BrandRowItem = Omit<RecentBrand, 'id_carbrand'> & { id_carbrand: BrandId };

const logo = (name: string) => `${DEFAULT_IMAGE_URL}v7_brand_logo/${name}.png`;

/** The last item of every row, with the text "all". It opens the search by brand. */
export const ALL_BRANDS: BrandRowItem = { id_carbrand: '', brand: '전체', logo: logo('all') };

const EMPTY_SLOT: BrandRowItem = { id_carbrand: '', brand: '', logo: '' };

export const POPULAR_BRANDS: readonly BrandRowItem[] = [
  { id_carbrand: 1, brand: 'BMW', logo: logo('brand_26/bmw') },
  { id_carbrand: 13, brand: '벤츠', logo: logo('brand_26/benz') },
  { id_carbrand: 36, brand: '현대', logo: logo('brand_26/hyundai') },
  { id_carbrand: 19, brand: '아우디', logo: logo('brand_26/audi') },
  ALL_BRANDS,
];

/** Returns the items of the row: four viewed brands, and `ALL_BRANDS`. Empty items replace missing brands. */
export const setEmptyBrandArray = (recentBrands: readonly RecentBrand[]): BrandRowItem[] => [
  ...Array.from({ length: 4 }, (_, index) => recentBrands[index] ?? EMPTY_SLOT),
  ALL_BRANDS,
];

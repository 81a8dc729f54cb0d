import type { CarBrand } from '../types';

export const BRAND_TYPE = {
  DOMESTIC: { key: 'DOMESTIC', title: '국산' },
  IMPORT: { key: 'IMPORT', title: '수입' },
  PREMIUM: { key: 'PREMIUM', title: '프리미엄' },
  SPECIAL: { key: 'SPECIAL', title: '특장차' },
} as const;

const FEATURED_IMPORTS: readonly string[] = ['BMW', '벤츠', '아우디', '폭스바겐', '볼보'];

/** A group without brands is left out. The list of all brands has none for the last two. */
type BrandsByType = Partial<Record<Exclude<keyof typeof BRAND_TYPE, 'PREMIUM' | 'SPECIAL'>, CarBrand[]>>;

const isImported = (brand: CarBrand) => brand.imported_yn === 'Y';
const isFeatured = ({ brand }: CarBrand) => FEATURED_IMPORTS.includes(brand);

/** The featured imports lead their group. Beyond that the server's order holds, also among them. */
export function getListByBrandType(brands: readonly CarBrand[]): BrandsByType {
  const domestic = brands.filter((brand) => !isImported(brand));
  const imported = brands.filter(isImported);
  return {
    ...(domestic.length > 0 && { DOMESTIC: domestic }),
    ...(imported.length > 0 && {
      IMPORT: [...imported.filter(isFeatured), ...imported.filter((brand) => !isFeatured(brand))],
    }),
  };
}

import type { CarBrand } from '../types';

export const BRAND_TYPE = {
  DOMESTIC: { key: 'DOMESTIC', title: '국산' },
  IMPORT: { key: 'IMPORT', title: '수입' },
  PREMIUM: { key: 'PREMIUM', title: '프리미엄' },
  SPECIAL: { key: 'SPECIAL', title: '특장차' },
} as const;

const FEATURED_IMPORTS: readonly string[] = ['BMW', '벤츠', '아우디', '폭스바겐', '볼보'];

/** The brands of each type. A type that has no brands is missing. */
type BrandsByType = Partial<Record<'DOMESTIC' | 'IMPORT', CarBrand[]>>;

const isImported = (brand: CarBrand) => brand.imported_yn === 'Y';
const isFeatured = ({ brand }: CarBrand) => FEATURED_IMPORTS.includes(brand);

/** Separates domestic and imported brands. Among the imported brands, those in `FEATURED_IMPORTS` come first. */
export function getListByBrandType(brands: readonly CarBrand[]): BrandsByType {
  const domestic = brands.filter((brand) => !isImported(brand));
  const imported = brands.filter(isImported);
  const featuredImports = imported.filter(isFeatured);
  const otherImports = imported.filter((brand) => !isFeatured(brand));
  return {
    ...(domestic.length > 0 && { DOMESTIC: domestic }),
    ...(imported.length > 0 && { IMPORT: [...featuredImports, ...otherImports] }),
  };
}

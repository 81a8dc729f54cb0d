import type { CarBrand } from '../types';

const FEATURED_IMPORTS: readonly string[] = ['BMW', '벤츠', '아우디', '폭스바겐', '볼보'];

/** A group without brands is left out. */
export type BrandsByType = { DOMESTIC?: CarBrand[]; IMPORT?: CarBrand[] };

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

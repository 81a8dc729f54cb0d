/*
 * Lists car brands for the app: all brands, the special makers, and the brands that a member
 * viewed last. The two routes for recent views share the member's `viewedBrands`, which holds only
 * ids: POST puts a brand at the front, and GET turns the first ids back into brand items.
 */
import type { fetchRecentlyBrandData, fetchRecentlyBrandListData } from '@/cars/brands/recentlyViewBrandApi';
import type { fetchSearchBrandData, fetchSpecialCarBrands } from '@/cars/carApi';
import type { CarBrand } from '@/cars/types';

import { brands } from '../cars/catalogue';
import { toBrandItem } from '../cars/listItem';
import { getMemberCars, moveToFront } from '../cars/memberCars';
import brandData from '../data/brands.json';
import { answerWithBody, answerWithData, createRoute, refuse, answerWithResult, type Feature } from '../http';
import { createMemberRoute } from '../members';
import { logoUrl } from '../pictures/urls';

/**
 * Accepts a number or its text form. An undefined id becomes NaN, which equals no brand id, so the
 * result is undefined.
 */
const findBrand = (id: unknown) => brands.find((brand) => brand.id === Number(id));

/**
 * The GET route for recent views expects every stored id to belong to a known brand. It returns
 * five brands unless `num_brand` says otherwise.
 */
export const brandGrids: Feature = [
  createRoute('main', 'GET', 'v7.1/brand', (request) =>
    answerWithData<typeof fetchSearchBrandData>(
      brands.map((brand): CarBrand => ({
        ...toBrandItem(request, brand),
        imported_yn: brand.imported ? 'Y' : 'N',
      })),
    ),
  ),
  createRoute('newer', 'GET', 'api/custom-vehicle/brand', (request) =>
    answerWithResult<typeof fetchSpecialCarBrands>({
      brandList: brandData.specialBrands.map((maker) => ({
        id: maker.id,
        name: maker.name,
        logoUrl: logoUrl(request, maker),
      })),
    }),
  ),
  createMemberRoute('main', 'GET', 'v7/brand/recently-view', (member, request) =>
    answerWithBody<typeof fetchRecentlyBrandListData>(
      getMemberCars(request, member)
        .viewedBrands.slice(0, Number(request.query.get('num_brand') ?? 5))
        .map((id) => toBrandItem(request, findBrand(id)!)),
    ),
  ),
  createMemberRoute('main', 'POST', 'v7/brand/recently-view', (member, request) => {
    // A request without a body ends in the 404 below too, before the member's list is touched.
    const brand = findBrand((request.body as { id_carbrand?: unknown } | undefined)?.id_carbrand);
    if (!brand) return refuse(404, '브랜드를 찾을 수 없습니다.');
    const lists = getMemberCars(request, member);
    // The result must be assigned back to the member's lists, where the next GET reads it.
    lists.viewedBrands = moveToFront(lists.viewedBrands, brand.id);
    return answerWithData<typeof fetchRecentlyBrandData>(toBrandItem(request, brand));
  }),
];

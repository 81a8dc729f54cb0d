import type { RecentBrand } from '@/cars/brands/types';
import type { SimilarCarItem } from '@/cars/list/types';

import type { ServiceRequest } from '../http';
import { formatDiscountRate, type Brand, type Car } from './catalogue';
import { carPictureUrl, logoUrl } from '../pictures/urls';

/**
 * A car as an item of any list of cars. Each list of the app reads its own field for the name, the price or the picture, so
 * the item has all of these fields.
 */
export function toCarListItem(request: ServiceRequest, car: Car) {
  const { brand, model, modelYear, grade } = car;
  const picture = carPictureUrl(request, modelYear.id);
  const discounted = grade.price - grade.discountCash;
  return {
    id_cargrade: grade.id,
    state: grade.state,
    front_side_image_url: picture,
    image_url: picture,
    brand: brand.name,
    model: model.name,
    model_year: modelYear.year,
    year: modelYear.year,
    name: modelYear.year,
    grade: grade.name,
    price: grade.price,
    discount_rate: formatDiscountRate(car),
    discount_price: discounted,
    discounted_price: discounted,
    rating: grade.rating,
  } satisfies SimilarCarItem;
}

/** A brand as an item of any grid of logos. */
export const toBrandItem = (request: ServiceRequest, brand: Brand): RecentBrand => ({
  id_carbrand: brand.id,
  brand: brand.name,
  logo: logoUrl(request, brand),
});

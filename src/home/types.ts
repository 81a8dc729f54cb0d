import type { CarListItem } from '@/cars/list/types';

export type PopularBodyStyleBucket = { body_style: string; popular_car_list: CarListItem[] };

/** `price_range` is the lower bound of the monthly payment, in won. */
export type PopularPriceBucket = { price_range: number; popular_car_list: CarListItem[] };

export type ReleasedCarItem = {
  id_carbrand: number;
  id_carmodel_year: number;
  brand: string;
  model: string;
  year: number | string;
  image_url: string;
  /** In won. Missing or 0 if the price has not been announced yet. */
  min_price?: number | string | null;
  max_price?: number | string | null;
  created: string;
};

export type OwnerReviewPreviewItem = {
  id_review: number;
  type: number;
  title: string;
  image_url: string;
  reply_cnt: number;
};

export type HotPostPreviewItem = {
  type: number;
  type_name: string;
  id_contents: number;
  title: string;
  image?: unknown[] | null;
  reply_cnt: number;
  created: string;
};

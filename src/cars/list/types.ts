/** Some responses have these values as numbers, and others as texts. */
type Numeric = number | string;

/** A car in a list, as the servers send it. Amounts are in won. */
export type CarListItem = {
  id_cargrade: number;
  /** One of `CAR_STATUS_TYPE`. */
  state: number;
  front_side_image_url?: string | null;
  /** Shown if `front_side_image_url` is empty. */
  image_url?: string | null;
  brand: string;
  model: string;
  model_year?: Numeric | null;
  /** The model year, in responses without `model_year`. */
  name?: Numeric | null;
  grade: string;
  price?: Numeric | null;
  /** In per cent. */
  discount_rate?: Numeric | null;
  /** The price after the discount. */
  discount_price?: Numeric | null;
  /** The same price, in responses without `discount_price`. */
  discounted_price?: Numeric | null;
  monthly_price?: Numeric | null;
  rating?: number | null;
  /** True if the bookmark was removed. The list still shows the car, so that the user can add the bookmark again. */
  isBookmarkRemoved?: boolean;
};

/** A car whose price is similar to that of another car. */
export type SimilarCarItem = CarListItem & {
  front_side_image_url: string;
  year: Numeric;
  discount_rate: string;
};

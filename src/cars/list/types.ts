/** The servers send some amounts as numbers in one reply and as texts in another. */
type Numeric = number | string;

/** A grade as the lists of the servers tell it. Amounts are in won. */
export type CarListItem = {
  id_cargrade: number;
  /** One of `CAR_STATUS_TYPE`. */
  state: number;
  front_side_image_url?: string | null;
  /** Stands in for an empty `front_side_image_url`. */
  image_url?: string | null;
  brand: string;
  model: string;
  model_year?: Numeric | null;
  /** The model year, in replies that leave `model_year` empty. */
  name?: Numeric | null;
  grade: string;
  price?: Numeric | null;
  /** In per cent. */
  discount_rate?: Numeric | null;
  /** The price after the discount. */
  discount_price?: Numeric | null;
  /** Stands in for an empty `discount_price`. */
  discounted_price?: Numeric | null;
  monthly_price?: Numeric | null;
  rating?: number | null;
  /** Still among the bookmarks shown, though it is none any more. */
  isBookmarkRemoved?: boolean;
};

/** A grade that costs about as much as another. */
export type SimilarCarItem = CarListItem & {
  front_side_image_url: string;
  year: Numeric;
  discount_rate: string;
};

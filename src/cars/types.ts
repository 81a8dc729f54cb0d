// The catalogue is a tree of four levels: brand, model, model year, grade. Prices are in won.

/** Which of the optional fields a brand has depends on the list it came from. */
export type CarBrand = {
  id_carbrand: number;
  brand: string;
  logo?: string;
  imported_yn?: 'Y' | 'N';
  model_count?: number;
};

export type CarModel = {
  id_carmodel: number;
  name: string;
  tag1_name?: string | null;
  tag2_name?: string | null;
  tag3_name?: string | null;
  model_year_count: number;
};

export type CarModelYear = {
  id_carmodel_year: number;
  /** The year itself. */
  name: number;
  grade_count: number;
  min_price: number;
  max_price: number;
};

export type CarGrade = {
  /** The key by which every feature names a car. */
  id_cargrade: number;
  grade: string;
  body_style: string;
  capacity: number;
  driving_system: string;
  /** A `CAR_STATUS_TYPE`. */
  state: number;
  front_image_url: string;
  front_side_image_url?: string | null;
  price: number;
  rating: number;
  discount_rate: number;
};

export type CarGradeGroup = { fuel_type: string; engine_size: string; grades: CarGrade[] };

export type CarGradeInfo = {
  brand: string;
  model: string;
  grade: string;
  year: number;
  price: number;
  discount_cash: number;
  front_side_image_url: string;
};

export type SpecialCarBrand = { id: number; name: string; logoUrl: string };

/** The filter of a picker's list, and the id of the level above it. */
export type CarListQuery = {
  /** Sale states, joined with ",". */
  carStatus?: string;
  option?: 'electric';
  fuelType?: string;
  brandId?: number;
  modelId?: number;
  yearId?: number;
};

// What pickers leave in `selectionList`. An empty record means that nothing is chosen, so every field is
// optional. The server stores these records with a post's draft: their field names must not change.

/** A car chosen down to its grade. Screens that set one without a picker leave the upper ids out. */
export type CarSelection = {
  brand?: string;
  brandId?: number;
  model?: string;
  modelId?: number;
  year?: number | string;
  yearId?: number;
  grade?: string;
  gradeId?: number;
};

/** One car of a comparison pair. */
export type VsCar = CarSelection & {
  image?: string;
  /** Before the discount. */
  price?: number;
  /** A `CAR_STATUS_TYPE`. */
  status?: number;
  rating?: number;
  discountRate?: number | string;
};

export type VsPair = { carOne?: VsCar; carTwo?: VsCar };

/** A car tagged on a post: a grade, or with `isNoGrade` a whole model year. */
export type CarTag = VsCar & {
  /** Its key in `carTagData`. */
  id: number;
  isNoGrade?: boolean;
  minPrice?: number;
  maxPrice?: number;
  numOfGrades?: number;
};

export type CarTags = Record<number, CarTag>;

/** A showroom or a service centre. */
export type CenterSelection = { brandId?: number; city?: string; id?: number; name?: string };

/** Where a car is to be registered. The large cities have no divisions. */
export type RegionSelection = { city?: string; division?: string };

export type ProductCategorySelection = { productName?: string; productId?: number };

// Places.

/** A region in which a brand has centres. */
export type CenterAreaRow = { area: string; count: number };
export type CenterDistrictRow = { area_2: string; count: number };
/** `avg_score` is 0 until somebody has rated the centre. */
export type CenterRow = { id: number; name: string; avg_score: number };
export type CenterList<Row> = { infos?: Row[] };

/** `id` is the brand's, `type` a `CENTER_TYPE`. */
export type CenterQuery = { id: number; type: number; city?: string; district?: string };

/** A region of the purchase subsidy for electric cars. */
export type ElectricLocation = { city: string; city_full: string; divisionList?: string[] };

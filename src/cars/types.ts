// The catalogue is a tree of four levels: brand, model, model year, grade. Prices are in won.

/** Several requests return brands, each with other optional fields. */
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
  /** The year, such as 2023. */
  name: number;
  grade_count: number;
  min_price: number;
  max_price: number;
};

export type CarGrade = {
  /** The ID of the car. Requests, routes and selections of all features use this ID. */
  id_cargrade: number;
  grade: string;
  body_style: string;
  capacity: number;
  driving_system: string;
  /** The sale state, a value of `CAR_STATUS_TYPE`. */
  state: number;
  front_image_url: string;
  front_side_image_url?: string | null;
  price: number;
  rating: number;
  discount_rate: number;
};

export type CarGradeGroup = {
  fuel_type: string;
  /** Null for electric cars. */
  engine_size: string | null;
  grades: CarGrade[];
};

export type CarGradeInfo = {
  brand: string;
  model: string;
  grade: string;
  year: number;
  price: number | null;
  discount_cash: number | null;
  front_side_image_url: string;
};

export type SpecialCarBrand = { id: number; name: string; logoUrl: string };

/** The query for a list in a car picker: a filter, and for models the ID of their brand, for example. */
export type CarListQuery = {
  /** The sale states of the cars to list, separated by commas. */
  carStatus?: string;
  option?: 'electric';
  fuelType?: string;
  brandId?: number;
  modelId?: number;
  yearId?: number;
};

// The following types are those of the slice `selectionList`. An empty object means that nothing is chosen, so every
// field is optional. The server stores these objects with the draft of a post: their field names must not change.

/** A chosen car. The IDs of brand, model and year may be missing if it was not chosen in a picker. */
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

/** One of the two cars of a comparison or a vote. */
export type VsCar = CarSelection & {
  image?: string;
  /** The price before the discount. */
  price?: number | null;
  /** The sale state, a value of `CAR_STATUS_TYPE`. */
  status?: number;
  rating?: number;
  discountRate?: number | string;
};

export type VsPair = { carOne?: VsCar; carTwo?: VsCar };

/** A car that a post is tagged with. If `isNoGrade` is true, the tag is for all grades of a model year. */
export type CarTag = VsCar & {
  /** The key of the tag in `carTagData`. */
  id: number;
  isNoGrade?: boolean;
  minPrice?: number;
  maxPrice?: number;
  numOfGrades?: number;
};

export type CarTags = Record<number, CarTag>;

/** The chosen showroom or service centre. */
export type CenterSelection = { brandId?: number; city?: string; id?: number; name?: string };

/** The region in which the user will register a car. Large cities have no divisions. */
export type RegionSelection = { city?: string; division?: string };

export type ProductCategorySelection = { productName?: string; productId?: number };

// The following types are those of the slice `location`.

/** A region in which a brand has centres. */
export type CenterAreaRow = { area: string; count: number };
export type CenterDistrictRow = { area_2: string; count: number };
/** A showroom or a service centre. `avg_score` is 0 if it has no ratings yet. */
export type CenterRow = { id: number; name: string; avg_score: number };
export type CenterList<Row> = { infos?: Row[] };

/** `id` is the ID of the brand, and `type` a value of `CENTER_TYPE`. */
export type CenterQuery = { id: number; type: number; city?: string; district?: string };

/** A region that pays a subsidy for electric cars. */
export type ElectricLocation = { city: string; city_full: string; divisionList?: string[] };

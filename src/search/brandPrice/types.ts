/** A flag of the brand's price list. */
export type BrandCondition = { params: string; label: string };

export type GradeInterface = {
  id_carmodel: number;
  id_carmodel_year: number;
  name: string;
  grade_priority: number;
  id_cargrade: number;
  grade: string;
  model: string;
  year: number;
  fuel_type: string;
  engine_size: number;
  state_name: string;
  state: number;
  body_style: string;
  price: number;
  discount: number;
  /** In per cent, as in "5.2". */
  discount_per: string;
  /** The discount of the brand's own finance company. */
  discount_installment_jasa: number;
  discount_installment_jasa_per: string;
  /** By popularity. 1 to 3 earn a tag. */
  rank: number;
  imported: string;
  /** The months that a buyer waits for an electric car. */
  wait_monthC: number | null;
  wait_monthR: number | null;
};

/** The grades that share a power train. */
export type GroupsInterface = {
  /** The fuel and the engine's or the battery's size, without a unit. */
  group_type: string;
  id_carmodel: number;
  model: string;
  id_carmodel_year: number;
  year: number;
  fuel_type: string;
  engine_size: number;
  battery_amount: number;
  grades: GradeInterface[];
};

type PricedGroups = {
  id_carbrand: number;
  brand: string;
  brand_imported: 'Y' | 'N';
  min_price: number;
  max_price: number;
  grade_count: number;
  groups: GroupsInterface[];
};

/** One model year of a brand. */
export type VehicleItemInterface = PricedGroups & {
  model_type?: string;
  id_carmodel?: number;
  model?: string;
  model_priority?: number;
  id_carmodel_year?: number;
  year?: number;
  /** The generation. */
  age?: number;
  /** Other than 0 for a facelift. */
  design_tag?: number;
  /** Each may hold several tags, with commas between them. */
  tag1?: string | null;
  tag2?: string | null;
  tag3?: string | null;
  alarm: null;
  image_url?: string;
  fuel_list: string[];
  state_list: string[];
  body_style_list: string[];
};

/** The electric cars of one brand. */
export type ElectricVehicleItemInterface = PricedGroups & { logo_url: string };

export type BrandMonthlyNotice = { logo: string; message: string; request_message: string };

export type PopularRankCar = {
  id_cargrade: number;
  brand: string;
  model: string;
  grade: string;
  model_year: number;
  state: number;
  image_url: string;
  price: number;
  discount_cash: number;
  discount_installment_jasa: number;
  discount_rate: string;
  discount_jasa_rate: string;
};

/** `cargradeId` is the id of the brand. */
export type BrandPriceQuery = { cargradeId: BrandIdParam; brandCondition?: readonly BrandCondition[] };

/** A number from a screen. From a link it is any text, or missing. */
export type BrandIdParam = number | string | undefined;

/** The city's full name, and the division. */
export type RegionQuery = { area1?: string; area2?: string };

export type ElectricPriceQuery = RegionQuery & { brandName?: string };

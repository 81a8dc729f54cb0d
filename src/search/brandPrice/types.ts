/** A filter for the price list of a brand. `params` is the name of its query parameter. */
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
  price: number | null;
  discount: number;
  /** In per cent, for example "5.2". */
  discount_per: string;
  /** The discount for buyers who finance the car through the brand's own finance company. */
  discount_installment_jasa: number;
  discount_installment_jasa_per: string;
  /** The rank by popularity. The ranks 1 to 3 are shown as a tag. */
  rank: number;
  imported: string;
  /** How many months a buyer has to wait for an electric car. If this is 0 or null, `wait_monthR` counts. */
  wait_monthC: number | null;
  wait_monthR: number | null;
};

/** The grades of a model year with the same fuel and the same engine or battery. */
export type GroupsInterface = {
  /** The fuel and the size of the engine or the battery. The unit is missing, as in "전기 84" for 84 kWh. */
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

export type PricedGroups = {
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
  /** The generation of the model: 3 for the third. */
  age?: number;
  /** 0 for the original design of a generation. Any other number means that it had a facelift. */
  design_tag?: number;
  /** Can contain several tags, separated by commas. The same is true for `tag2` and `tag3`. */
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
  price: number | null;
  discount_cash: number;
  discount_installment_jasa: number;
  discount_rate: string;
  discount_jasa_rate: string;
};

/** In spite of its name, `cargradeId` is the ID of the brand. */
export type BrandPriceQuery = { cargradeId: BrandIdParam; brandCondition?: readonly BrandCondition[] };

/** Normally a number. Links can open the page, too, and they can contain any text or no ID. */
export type BrandIdParam = number | string | undefined;

/** `area1` is the full name of the city or province, and `area2` a division of it. */
export type RegionQuery = { area1?: string; area2?: string };

export type ElectricPriceQuery = RegionQuery & { brandName?: string };

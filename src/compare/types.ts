/** A group of data about a car. The server leaves out fields that it doesn't know, or sends null. */
type Known<Fields> = { [Name in keyof Fields]?: Fields[Name] | null };

export type CarCompareBasics = { id_carbrand: number; id_cargrade: number; state: number } & Known<{
  brand: string;
  model: string;
  grade: string;
  model_year: number;
  price: number;
  discounted: number;
  discount_rate: number | string;
  rating: number;
  imported: 'Y' | 'N';
  tag1: string;
  /** The body style. */
  tag2: string;
  tag3: string;
  image_url: string;
}>;

/**
 * Torques and powers have the form "27.0/1500-4500". The second part is the engine speed. If a car also has an electric
 * motor, the values of its engine are in the fields that begin with "engine_".
 */
export type CarCompareDetail = Known<{
  fuel_type: string;
  engine_size: number;
  fuel_efficiency: number;
  fuel_efficiency_motor: number;
  engine_type: string;
  torque: string;
  power: string;
  engine_torque: string;
  engine_power: string;
  motor_torque: string;
  motor_power: string;
  zeroback: number;
  maximum_speed: number;
  tire: string;
  co2: number;
  weight: number;
  driving_system: string;
  fuel_tank: number;
  transmission: string;
  capacity: number;
}>;

/** The sizes are in millimetres. */
export type CarCompareSize = Known<{
  width: number;
  height: number;
  length: number;
  wheelbase_distance: number;
  front_image_url: string;
  side_image_url: string;
}>;

type MonthlyPay = Known<{ monthly_pay: number }>;

type CarCompareExtras = {
  purchase_info: Known<{
    brand: Known<{ price: number; discount_rate: number | string }>;
    installment: MonthlyPay;
    lease: MonthlyPay;
    rent: MonthlyPay;
  }>;
  electric_car_info: Known<{
    distance_info: Known<{ compound_distance: number; city_distance: number; highway_distance: number }>;
    /** The server spells "rapid" as "repid". */
    charge_info: Known<{
      battery_amount: number | string;
      repid_charging_method: number | string;
      repid_charging_time: number | string;
      slow_charging_method: number | string;
      slow_charging_time: number | string;
    }>;
  }>;
};

export type CarCompareColor = { R: number; G: number; B: number };
export type CarCompareImages = Known<{ exterior_images: string[]; interior_images: string[] }>;

/** -1: no data. 0: the car doesn't have the option. 1: the option is standard. 2: the option costs extra. */
type OptionState = -1 | 0 | 1 | 2;
export type CarCompareOption = { name: string; state: OptionState | null };

export type CarCompareSide = CarCompareExtras & {
  basic_info: CarCompareBasics;
  detail_info: CarCompareDetail;
  size_info: CarCompareSize;
  /** The yearly costs, in won. */
  price_info: Known<{ tax_price: number; insurance_price: number; fuel_price: number }>;
  colors_info: Known<{ interior: CarCompareColor[]; exterior: CarCompareColor[] }>;
  images_info: CarCompareImages;
  /** The option with the ID n is at the index n - 1. */
  option_info: CarCompareOption[];
};

export type CarCompareResult = { first_compare: CarCompareSide; second_compare: CarCompareSide };

export type ComparedPair = [first: CarCompareSide, second: CarCompareSide];

export type SectionProps = { pair: ComparedPair };

/** A value that a row of the comparison can show. */
export type CellValue = number | string | null | undefined;

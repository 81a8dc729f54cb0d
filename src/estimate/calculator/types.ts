import type { BUY_TYPES_PARAMS } from '@/cars/buyTypes';

import type { CalculatorBuyType } from './buyTypeTables';

/** The service's own number of a buy type. */
export type ServiceBuyType = (typeof BUY_TYPES_PARAMS)[keyof typeof BUY_TYPES_PARAMS];

export type BuyTypeCondition = {
  /** Months. */
  duration: number;
  /** The advance or the deposit, in percent of the price. */
  prepaid: number;
  age?: number;
};

/** The terms in months. Null: the car is not offered in this way. */
export type CarDurationTable = Record<CalculatorBuyType, number[] | null>;

export type CalculatorCarBasicInfo = {
  id_cargrade: number;
  brand: string;
  model: string;
  year: string | number;
  grade: string;
  state: number;
  price: number;
  discount: number;
  /** The discount with the brand's own finance product. */
  discount_jasa: number;
  is_imported: 'Y' | 'N';
  body_style: string;
  capacity: number;
  image_url: string;
};

export type CalculatorCarOption = {
  id_cargrade_option: number;
  name: string;
  price: number;
  summary: string;
  /** Options with the same number, other than 0, exclude each other. */
  exclusive_index: number;
};

export type CalculatorCarInfo = {
  car_basic_info: CalculatorCarBasicInfo;
  car_options: CalculatorCarOption[];
};

export type CalculatorRequest = {
  from?: string;
  buy_type: ServiceBuyType;
  duration?: number;
  /** In 만원 for both kinds of instalment, in percent for lease and rent. */
  prepaid?: number;
  age?: number;
  /** Ids, joined with ",". */
  car_options?: string;
  id_cargrade: number;
  id_user: number | null;
};

export type FinanceCompanyOffer = {
  capital_name: string;
  realrate: number;
  monthy_pay: number;
  image_url: string;
  discountPrice: number;
};

/** Which members come depends on the buy type. */
export type CalculatorResult = Partial<{
  monthly_pay: number;
  interest: number;
  base_price: number;
  option_price: number;
  discount: number;
  /** The rate of the brand's own finance company; 0 without one. */
  interast_rate_jasa: number;
  additional_list: FinanceCompanyOffer[] | null;
  brand: string;
  register_tax: number;
}>;

/** The result of a lease or a rent stands under `data`. */
export type CalculatorReply = CalculatorResult & { data?: CalculatorResult | null };

export type BuyRequestPrepare = {
  id_cargrade: number | string | undefined;
  change_option?: { pay_type: number; duration: number; prepaid_or_deposit: number }[];
  server: 'pro' | 'test';
  user_type: number;
};

export type BuyRequestInfo = { pay_type: number; monthly_pay?: number; available_duration?: number[] };

export type RegisterTaxRequest = { id_cargrade: number; id_cargrade_option_arr: string[] };

export type CashbackStatus = { status: boolean };

type Benefit = {
  image_url: string;
  card_benefit_name?: string;
  card_company_benefit: number;
  kavrin_benefit: number;
  total_percentage: number;
  total_benefit: number;
};

export type CashBenefitItem = Benefit & { card_company_percentage: number; kavrin_percentage: number };

export type InstallmentBenefitItem = Benefit & {
  interest_rate: number;
  /** "even": the principal is repaid in equal parts. */
  repayment_type: string;
  monthly_pay: number;
  interest_total: number;
};

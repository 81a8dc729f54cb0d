import type { BUY_TYPES_PARAMS } from '@/cars/buyTypes';
import type { ServerFlag } from '@/core/api/isYes';

import type { CalculatorBuyType } from './buyTypeTables';

/** A buy type by its number on the servers. The calculator's tabs have other numbers: `CalculatorBuyType`. */
export type ServiceBuyType = (typeof BUY_TYPES_PARAMS)[keyof typeof BUY_TYPES_PARAMS];

export type BuyTypeCondition = {
  /** The term in months. */
  duration: number;
  /** The advance or the deposit that the buyer pays at the start, in percent of the price. */
  prepaid: number;
  /** The driver's age, which only a rent depends on. */
  age?: number;
};

/** For each buy type, the contract durations in months. Null if the car is not offered with this buy type. */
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
  /** The discount for buyers who finance the car through its brand's own finance company (자사, "jasa"). */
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
  /** The user can select only one of the options with the same number. 0 means that there is no such limit. */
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
  /** An advance in 만원 (10,000 won) for instalments, or a deposit in percent for a lease or a rent. */
  prepaid?: number;
  age?: number;
  /** The IDs of the selected options, joined with ",". */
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

/** An estimate. The server sends only some of these fields, depending on the buy type. */
export type CalculatorResult = Partial<{
  monthly_pay: number;
  interest: number;
  base_price: number;
  option_price: number;
  discount: number;
  /** The interest rate of the brand's own finance company. 0 if the brand has none. */
  interast_rate_jasa: number;
  additional_list: FinanceCompanyOffer[] | null;
  brand: string;
  register_tax: number;
}>;

/** For a lease or a rent, the estimate is in `data`. For the other buy types, the reply itself is the estimate. */
export type CalculatorReply = CalculatorResult & { data?: CalculatorResult | null };

export type BuyRequestPrepare = {
  id_cargrade: number | string | undefined;
  change_option?: { pay_type: number; duration: number; prepaid_or_deposit: number }[];
  server: 'pro' | 'test';
  user_type: number;
};

export type BuyRequestInfo = { pay_type: number; monthly_pay?: number; available_duration?: number[] };

export type RegisterTaxRequest = { id_cargrade: number; id_cargrade_option_arr: string[] };

export type CashbackStatus = { status: ServerFlag };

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
  /** "even" if the principal is repaid in equal parts. */
  repayment_type: string;
  monthly_pay: number;
  interest_total: number;
};

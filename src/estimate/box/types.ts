export type DealerMatch = {
  id_admin_dealer: number;
  dealer_name: string;
  dealer_company: string;
  /** The dealer's price, after the discount. */
  dealer_discount?: number;
};

export type EstimateRequest = {
  id_request: number;
  creatd: string;
  id_cargrade: number;
  price: number | null;
  discount: number;
  /** One of the numbers in `BUY_TYPE`. */
  buy_type: number;
  buy_type_name: string;
  /** One of the numbers in `DEPOSIT_TYPE`. */
  sell_type: number;
  /** Months. */
  term: number;
  /** Percent. */
  deposit: number;
  age: number;
  restvalue: number;
  monthly_pay: number;
  elapsed_assigned: number;
  possible_re_request: boolean;
  /** The app does not read this value, and only sends it back to the server. */
  buy_date: unknown;
  location: string;
  dealer_list?: DealerMatch[] | null;
};

export type EstimateCarEntry = {
  brand: string;
  model: string;
  grade: string;
  year?: number;
  image?: string;
  elapsed_days: number | string;
  exterior_colors?: string[] | null;
  interior_colors?: string[] | null;
  option_name: string | null;
  option_price: number | null;
  created: string;
  /** The requests for this car. The app only shows the first one. */
  list: EstimateRequest[];
};

/** The cars that the user has requested a consultation about on one day. `date` has the form "YYYY-MM-DD". */
export type EstimateRequestGroup = { date: string; list: EstimateCarEntry[] };

export type ConsultingSubmitRequest = {
  buy_type_list: { buy_type: number; detail?: { term: number; deposit: number; monthly_pay?: number } }[];
  car_info: { id_cargrade: number };
  user_info: { sign?: string | null; buy_date: unknown; location: string; user_type: 1; id_user: number };
  is_sms_needed: boolean;
  server: 'pro' | 'test';
};

/**
 * After a request for a consultation about one car (`targetCar`), the app recommends another car. With one tap, the
 * user can request a consultation about `recommendedCar` too, on the same conditions.
 */
export type OneClickOffer = {
  targetCar: { title: string; id: number };
  recommendedCar: {
    img: string;
    brand: string;
    model: string;
    year: number;
    grade: string;
    cargradeId: number;
    /** The discount and the price are undefined if the server doesn't know them. */
    discountRate: string | undefined;
    discountedPrice: number | undefined;
  };
  buyTypeInfo: {
    buyDate: unknown;
    location: string;
    buyType: number;
    buyTypeName: string;
    term: number;
    deposit: number;
  };
};

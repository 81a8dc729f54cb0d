import type { ServerFlag } from '@/core/api/isYes';

/**
 * A looked-up car with its details and prices. The server sends one record for each grade that the car may have.
 * Amounts are in won, distances in km.
 */
export type MyCarPriceRecord = {
  id: number;
  /** The number plate, without spaces. */
  licensePlate: string;
  /** The owner, for display. Don't send this name with a lookup: the server would search for a company's car. */
  userName: string;
  viewYear: number;
  viewMonth: number;
  brand: string;
  modelRepr: string;
  model: string;
  /** The equipment level. Each record of a reply has another grade. */
  grade: string;
  newCarPrice: number;
  priceBefore6m: number;
  priceMin: number;
  /** Today's market price. */
  priceAvg: number;
  priceMax: number;
  priceAfter6m: number;
  priceAfter1y: number;
  priceAfter2y: number;
  priceAfter3y: number;
  firstRegisterYear: number;
  firstRegisterMonth: number;
  /** A date such as "2017-05-01". */
  firstRegisterFull: string;
  /** The size of the engine, in cubic centimetres. */
  displacement: number;
  fuelCode: string;
  fuelCodeKR: string;
  driveDistance: number;
  imageUrl: string;
  colorCodeKr: string;
};

/** The inputs of the member's last lookup. */
export type MyCarPriceLastRequest = {
  licensePlate: string;
  driveDistance: number;
  /** The company that owns or leases out the car. Empty for a private car. */
  userName: string;
  isPrivately: ServerFlag;
};

/** True if the member gets a monthly push with the car's new price. */
export type PriceAlertSetting = { usedCarMarketPricePush: ServerFlag };

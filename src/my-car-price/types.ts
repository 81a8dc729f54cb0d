/** One grade that the looked-up car may be. Amounts are in won, distances in km. */
export type MyCarPriceRecord = {
  id: number;
  /** Without spaces. */
  licensePlate: string;
  /** The owner, a person or a company. For display only: a lookup that carries a name asks for a company's car. */
  userName: string;
  viewYear: number;
  viewMonth: number;
  brand: string;
  modelRepr: string;
  model: string;
  /** Tells the records of one reply apart. */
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
  /** "2017-05-01" */
  firstRegisterFull: string;
  /** In cc. */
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
  /** The company of a lease or company car; empty for a private one. */
  userName: string;
  isPrivately: boolean;
};

export type PriceAlertSetting = { usedCarMarketPricePush: boolean };

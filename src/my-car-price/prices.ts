import { addComma } from '@/core/format';

/** Converts won to units of 10,000 won, and rounds them: 12,345,678 won become 1,230, and 123,456,789 become 12,300. */
export function changeToPriceUnit(won: number): number {
  // Long amounts are rounded to hundreds, and others to tens. Decimal places count, too: 12345678.5 is a long amount.
  const isLongAmount = String(won).length > 8;
  return isLongAmount ? Math.round(won / 1_000_000) * 100 : Math.round(won / 100_000) * 10;
}

/** Formats an amount for display, such as "12,300 만원" for 123,456,789 won. */
export const priceConverter = (won?: number | null) =>
  typeof won === 'number' && Number.isFinite(won) ? `${addComma(changeToPriceUnit(won))} 만원` : '계산 불가';

/**
 * Returns an amount as a share of the price of the new car, in per cent or, with a `scale` of 1000, in per mille.
 * Returns undefined if one of the prices is missing.
 */
function getShareOfNewPrice(scale: 100 | 1000, won: number, newCarPrice: number): number | undefined {
  return won > 0 && newCarPrice > 0 ? Math.round((won * scale) / newCarPrice) : undefined;
}

/** Returns today's price in per cent of the new price, with one decimal. */
export function getResidualPercent(won: number, newCarPrice: number): string {
  const perMille = getShareOfNewPrice(1000, won, newCarPrice);
  return perMille === undefined ? '0' : (perMille / 10).toFixed(1);
}

/** Returns a future price in whole per cent of the new price. */
export const getForecastPercent = (won: number, newCarPrice: number) =>
  getShareOfNewPrice(100, won, newCarPrice) ?? 0;

/** The future dates for which the server forecasts a price, and the fields with these prices. */
export const FORECAST_PERIODS = [
  { period: '6개월 후', field: 'priceAfter6m' },
  { period: '1년 후', field: 'priceAfter1y' },
  { period: '2년 후', field: 'priceAfter2y' },
  { period: '3년 후', field: 'priceAfter3y' },
] as const;

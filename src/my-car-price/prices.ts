import { addComma } from '@/core/format';

/** Won in units of 10,000: to the nearest 10 of them, and to the nearest 100 for an amount of nine signs or more. */
export const changeToPriceUnit = (won: number) =>
  String(won).length <= 8 ? Math.round(won / 100_000) * 10 : Math.round(won / 1_000_000) * 100;

export const priceConverter = (won?: number | null) =>
  typeof won === 'number' && Number.isFinite(won) ? `${addComma(changeToPriceUnit(won))} 만원` : '계산 불가';

/** How many of `parts` parts of the new price an amount is. Nothing where either is missing. */
function partsOf(parts: number, won: number, newCarPrice: number): number | undefined {
  return won > 0 && newCarPrice > 0 ? Math.round((won * parts) / newCarPrice) : undefined;
}

/** Today's price in percent of the new price, with one decimal. */
export function residualValueOf(won: number, newCarPrice: number): string {
  const perMille = partsOf(1000, won, newCarPrice);
  return perMille === undefined ? '0' : (perMille / 10).toFixed(1);
}

/** A coming price in whole percent of the new price. */
export const forecastShareOf = (won: number, newCarPrice: number) => partsOf(100, won, newCarPrice) ?? 0;

export const FORECAST = [
  { period: '6개월 후', field: 'priceAfter6m' },
  { period: '1년 후', field: 'priceAfter1y' },
  { period: '2년 후', field: 'priceAfter2y' },
  { period: '3년 후', field: 'priceAfter3y' },
] as const;

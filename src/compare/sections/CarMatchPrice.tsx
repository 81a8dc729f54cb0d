import { convertNumToKrw } from '@/core/format';

import { getSaleStatus } from '../compareValues';
import { CompareRow } from '../rows/CompareRow';
import { CompareSection } from '../rows/CompareSection';
import type { CarCompareSide, CellValue, SectionProps } from '../types';

type Amount = 'release' | 'discount' | 'brand' | 'installment' | 'lease' | 'rent';
type Rate = 'discountRate' | 'brandRate';
type ComparePrice = Record<Amount, CellValue> & Partial<Record<Rate, CellValue>>;

const ROWS: { title: string; subTitle?: string; amount: Amount; rate?: Rate; front?: string }[] = [
  { title: '출고가', amount: 'release' },
  { title: '할인가', amount: 'discount', rate: 'discountRate' },
  { title: '브랜드', subTitle: '금융 할인가', amount: 'brand', rate: 'brandRate' },
  { title: '할부 60개월', amount: 'installment', front: '월 ' },
  { title: '리스 60개월', amount: 'lease', front: '월 ' },
  { title: '장기렌트 60개월', amount: 'rent', front: '월 ' },
];

/**
 * Returns the prices of a car. If dealers don't sell the car, a text such as "완판차량" (sold out) replaces all prices
 * except the list price.
 */
function getPricesOrSaleStatus({
  basic_info: basics,
  purchase_info: purchase,
}: CarCompareSide): ComparePrice {
  const saleStatus = getSaleStatus(basics.state);
  if (saleStatus) return { release: basics.price, ...saleStatus };
  const brand = basics.imported === 'Y' ? purchase.brand : undefined;
  return {
    release: basics.price,
    discount: basics.discounted,
    discountRate: basics.discount_rate,
    brand: brand?.price,
    brandRate: brand?.discount_rate,
    installment: purchase.installment?.monthly_pay,
    lease: purchase.lease?.monthly_pay,
    rent: purchase.rent?.monthly_pay,
  };
}

/** Converts won into a text in units of 10,000 won. An unknown price is 0. It stays 0, and the row shows "-". */
const toManwon = (won: CellValue) => won && convertNumToKrw(won);

export function CarMatchPrice({ pair }: SectionProps) {
  const [first, second] = pair;
  return (
    <CompareSection title="가격 비교" information="*월 납입금은 선납금 30%로 계산된 금액입니다.">
      <PriceCompareTable
        firstComparePrice={getPricesOrSaleStatus(first)}
        secondComparePrice={getPricesOrSaleStatus(second)}
        isFirstCarPriceDisables={!!getSaleStatus(first.basic_info.state)}
        isSecondCarPriceDisables={!!getSaleStatus(second.basic_info.state)}
      />
    </CompareSection>
  );
}

type TableProps = {
  firstComparePrice: ComparePrice;
  secondComparePrice: ComparePrice;
  isFirstCarPriceDisables: boolean;
  isSecondCarPriceDisables: boolean;
};

/** One row for each kind of price. */
function PriceCompareTable({
  firstComparePrice,
  secondComparePrice,
  isFirstCarPriceDisables,
  isSecondCarPriceDisables,
}: TableProps) {
  return ROWS.map(({ amount, rate, front, ...titles }, index) => {
    // If dealers don't sell a car, only the list price (`release`) is an amount and needs a unit. All other
    // cells show a text, such as "완판차량" (sold out).
    const hasFirstAmount = !isFirstCarPriceDisables || amount === 'release';
    const hasSecondAmount = !isSecondCarPriceDisables || amount === 'release';
    return (
      <CompareRow
        key={amount}
        {...titles}
        firstValue={toManwon(firstComparePrice[amount])}
        secondValue={toManwon(secondComparePrice[amount])}
        {...(hasFirstAmount && { firstFrontUnit: front, firstValueUnit: '만원' })}
        {...(hasSecondAmount && { secondFrontUnit: front, secondValueUnit: '만원' })}
        {...(rate && { firstSubValue: firstComparePrice[rate], secondSubValue: secondComparePrice[rate] })}
        subValueUnit="%"
        firstDisabled={isFirstCarPriceDisables}
        secondDisabled={isSecondCarPriceDisables}
        isCompareMoreAndLess
        disableBorderLine={index === ROWS.length - 1}
      />
    );
  });
}

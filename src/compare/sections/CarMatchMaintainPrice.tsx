import { addComma } from '@/core/format';
import { InsuranceBtn } from '@/ui/buttons/InsuranceButtons';

import { isElectric, isHighEnd } from '../compareValues';
import { CompareRow, type CompareRowProps } from '../rows/CompareRow';
import { CompareSection, TotalBox } from '../rows/CompareSection';
import type { CarCompareSide, SectionProps } from '../types';

const INFORMATION = [
  '*세금은 완납할인 제외로 계산한 값입니다.',
  '*보험료는 사고 유무 및 개인 상세 정보에 따라 실제 보험료와 다를 수 있습니다.',
].join('\n');

const toManwon = (won?: number | null) => (typeof won === 'number' ? Math.round(won / 10000) : undefined);
const formatManwon = (manwon?: number) => (manwon === undefined ? undefined : addComma(manwon));

/** Returns the yearly costs of a car as texts, in units of 10,000 won. */
function formatYearlyCosts(car: CarCompareSide) {
  const { fuel_price, tax_price, insurance_price } = car.price_info;
  const isInsuranceFeeHidden = isHighEnd(car);
  const [fuel, tax] = [toManwon(fuel_price), toManwon(tax_price)];
  const insurance = isInsuranceFeeHidden ? undefined : toManwon(insurance_price);
  // This is the sum of the rounded costs, so that it matches the numbers on the screen. NaN if a cost is unknown.
  const total = (fuel ?? NaN) + (tax ?? NaN) + (isInsuranceFeeHidden ? 0 : (insurance ?? NaN));
  return {
    isEv: isElectric(car),
    isInsuranceFeeHidden,
    fuelCost: formatManwon(fuel),
    tax: formatManwon(tax),
    insuranceFeeText: isInsuranceFeeHidden ? '보험사 확인 필요' : formatManwon(insurance),
    totalPrice: formatManwon(total || undefined),
  };
}

export function CarMatchMaintainPrice({ pair }: SectionProps) {
  return (
    <CompareSection title="연간 유지비 비교" information={INFORMATION}>
      <MaintainPriceTable first={formatYearlyCosts(pair[0])} second={formatYearlyCosts(pair[1])} />
    </CompareSection>
  );
}

const CostRow = (row: CompareRowProps) => (
  <CompareRow isCompareMoreAndLess firstValueUnit="만원" secondValueUnit="만원" {...row} />
);

const FUEL_ROWS = [
  { title: '주유비', isEv: false },
  { title: '충전비', isEv: true },
];

type YearlyCosts = ReturnType<typeof formatYearlyCosts>;

/** The yearly costs of both cars: first the total, then fuel or charging, tax and insurance. */
function MaintainPriceTable({ first, second }: { first: YearlyCosts; second: YearlyCosts }) {
  // There is a row for fuel and a row for charging. A row is left out if it applies to neither car.
  const shownFuelRows = FUEL_ROWS.filter(({ isEv }) => isEv === first.isEv || isEv === second.isEv);
  return (
    <>
      <TotalBox>
        <CostRow
          title="총합"
          titleSize="large"
          firstValue={first.totalPrice}
          secondValue={second.totalPrice}
          disableBorderLine
        />
      </TotalBox>
      {shownFuelRows.map(({ title, isEv }) => (
        <CostRow
          key={title}
          title={title}
          subTitle="(연 2만km 기준)"
          firstValue={first.isEv === isEv ? first.fuelCost : undefined}
          secondValue={second.isEv === isEv ? second.fuelCost : undefined}
        />
      ))}
      <CostRow title="자동차세" firstValue={first.tax} secondValue={second.tax} />
      <CostRow
        title="보험료"
        subTitle="(30세 기준)"
        firstValue={first.insuranceFeeText}
        secondValue={second.insuranceFeeText}
        {...(first.isInsuranceFeeHidden && { firstValueUnit: '', firstDisabled: true })}
        {...(second.isInsuranceFeeHidden && { secondValueUnit: '', secondDisabled: true })}
        disableBorderLine
      />
      <InsuranceBtn height={40} isCompare />
    </>
  );
}

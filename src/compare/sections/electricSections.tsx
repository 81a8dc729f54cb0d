import { isElectric } from '../compareValues';
import { CompareRow } from '../rows/CompareRow';
import { CompareSection } from '../rows/CompareSection';
import type { CarCompareSide, ComparedPair, SectionProps } from '../types';

type ElectricInfo = CarCompareSide['electric_car_info'];

/** The values of both cars. Undefined for a car that is not fully electric, such as a hybrid. */
type RowsProps<Group extends keyof ElectricInfo> = {
  first: ElectricInfo[Group];
  second: ElectricInfo[Group];
  /** Shows a badge with the difference. Both cars must be electric for that. */
  isCompare: boolean;
};

/** Returns the props for the rows of a section about electric cars. Undefined if neither car is electric. */
function getElectricRowsProps<Group extends keyof ElectricInfo>(
  pair: ComparedPair,
  group: Group,
): RowsProps<Group> | undefined {
  if (!pair.some(isElectric)) return undefined;
  const [first, second] = pair.map((car) => (isElectric(car) ? car.electric_car_info[group] : undefined));
  return { first, second, isCompare: pair.every(isElectric) };
}

/** How far the two compared cars can drive with a full battery. */
export function CarMatchDrivingDistance({ pair }: SectionProps) {
  const values = getElectricRowsProps(pair, 'distance_info');
  if (!values) return null;
  return (
    <CompareSection
      title="주행가능거리"
      information="*배터리 용량과 전비에 따른 계산이며, 실제 주행거리나 제조사의 주행가능거리와 차이가 있을 수 있습니다."
    >
      <DrivingDistanceRows {...values} />
    </CompareSection>
  );
}

const DISTANCE_ROWS = [
  ['복합(km)', 'compound_distance'],
  ['도심(km)', 'city_distance'],
  ['고속도로(km)', 'highway_distance'],
] as const;

const DrivingDistanceRows = ({ first, second, isCompare }: RowsProps<'distance_info'>) =>
  DISTANCE_ROWS.map(([title, field]) => (
    <CompareRow
      key={field}
      title={title}
      firstValue={first?.[field]}
      secondValue={second?.[field]}
      isCompareMoreAndLess={isCompare}
      compareIconDirection="high"
      disableBorderLine={isCompare && field === 'highway_distance'}
    />
  ));

const CHARGE_INFORMATION = [
  '*급속 80% 충전 기준 (80kWh 충전기)',
  '*완속 100% 충전 기준 (7.2kWh 충전기)',
  '*기온, 충전량, 충전기 성능 등에 따라 달라질 수 있습니다.',
].join('\n');

/** How the batteries of the two compared cars are charged, and how long that takes. */
export function CarMatchChargeInfo({ pair }: SectionProps) {
  const values = getElectricRowsProps(pair, 'charge_info');
  if (!values) return null;
  return (
    <CompareSection title="충전정보" information={CHARGE_INFORMATION}>
      <ChargeInfoRows {...values} />
    </CompareSection>
  );
}

const CHARGE_ROWS = [
  ['배터리 용량(kWh)', 'battery_amount', 'high'],
  ['급속 충전방식', 'repid_charging_method', 'low'],
  ['급속 충전시간', 'repid_charging_time', 'high'],
  ['완속 충전방식', 'slow_charging_method', 'low'],
  ['완속 충전시간', 'slow_charging_time', 'high'],
] as const;

const ChargeInfoRows = ({ first, second, isCompare }: RowsProps<'charge_info'>) =>
  CHARGE_ROWS.map(([title, field, direction]) => (
    <CompareRow
      key={field}
      title={title}
      firstValue={first?.[field]}
      secondValue={second?.[field]}
      isCompareMoreAndLess={isCompare}
      compareIconDirection={direction}
      disableBorderLine={!isCompare && field === 'slow_charging_time'}
    />
  ));

import { ELECTRIC_FUEL_TYPE } from '@/core/config/constants';
import { addComma, getChangedFuelType } from '@/core/format';

import { extractFromSeparatedChar } from '../compareValues';
import type { BadgeDirection } from '../rows/cells';
import { CompareRow } from '../rows/CompareRow';
import { CompareSection } from '../rows/CompareSection';
import type { CarCompareDetail, CellValue, SectionProps } from '../types';

const FUELS_WITH_MOTOR = ['하이브리드', '플러그인 하이브리드', ELECTRIC_FUEL_TYPE];

/** Formats the values of a car for the rows. Values that don't apply to its kind of fuel become null. */
function formatApplicableSpec(spec: CarCompareDetail): Partial<Record<keyof CarCompareDetail, CellValue>> {
  const { fuel_type: fuel, engine_size: size, weight } = spec;
  const hasMotor = FUELS_WITH_MOTOR.includes(fuel ?? '');
  const isElectricCar = fuel === ELECTRIC_FUEL_TYPE;
  return {
    ...spec,
    fuel_type: fuel && getChangedFuelType(fuel),
    engine_size: size && addComma(size),
    weight: weight && addComma(weight),
    // If a car has an electric motor, the values of its engine are in `engine_torque` and `engine_power`.
    ...(hasMotor
      ? { torque: spec.engine_torque, power: spec.engine_power }
      : { fuel_efficiency_motor: null }),
    ...(isElectricCar && { fuel_efficiency: null, fuel_tank: null }),
  };
}

type SpecRow = {
  title: string;
  subTitle?: string;
  field: keyof CarCompareDetail;
  /**
   * Which value gets the badge with the difference: the lower or the higher one. If this is missing, the row has no
   * badge.
   */
  badge?: BadgeDirection;
  disableBorderLine?: boolean;
};

const ROWS: SpecRow[] = [
  { title: '연료', field: 'fuel_type' },
  { title: '배기량(cc)', field: 'engine_size', badge: 'low' },
  { title: '연비(km/l)', field: 'fuel_efficiency', badge: 'low', disableBorderLine: true },
  { title: '전비(km/kWh)', field: 'fuel_efficiency_motor', badge: 'low' },
  { title: '엔진형식', field: 'engine_type' },
  { title: '엔진 최대토크', subTitle: '(kg.m/rpm)', field: 'torque', badge: 'low', disableBorderLine: true },
  { title: '모터 최대토크', subTitle: '(kg.m)', field: 'motor_torque', badge: 'low' },
  { title: '엔진 최고출력', subTitle: '(ps/rpm)', field: 'power', badge: 'low', disableBorderLine: true },
  { title: '모터 최고출력', subTitle: '(ps)', field: 'motor_power', badge: 'low' },
  { title: '제로백(초)', field: 'zeroback', badge: 'low', disableBorderLine: true },
  { title: '최대속도(km/h)', field: 'maximum_speed' },
  { title: '타이어', field: 'tire' },
  { title: 'CO2배출량(g/km)', field: 'co2', badge: 'low' },
  { title: '공차중량(kg)', field: 'weight', badge: 'low' },
  { title: '구동방식', field: 'driving_system' },
  { title: '연료탱크(l)', field: 'fuel_tank', badge: 'high' },
  { title: '변속기', field: 'transmission' },
  { title: '승차정원(명)', field: 'capacity', badge: 'high', disableBorderLine: true },
];

export function CarMatchDefaultSpec({ pair }: SectionProps) {
  return (
    <CompareSection title="기본 제원">
      <DefaultSpecTable firstSpec={pair[0].detail_info} secondSpec={pair[1].detail_info} />
    </CompareSection>
  );
}

function DefaultSpecTable({ firstSpec, secondSpec }: Record<'firstSpec' | 'secondSpec', CarCompareDetail>) {
  const [first, second] = [formatApplicableSpec(firstSpec), formatApplicableSpec(secondSpec)];
  return ROWS.map(({ field, badge, ...row }) => (
    <CompareRow
      key={field}
      {...row}
      firstValue={first[field]}
      secondValue={second[field]}
      // Torques and powers have the form "27.0/1500-4500". Only the part before the "/" is compared.
      firstCompareValue={extractFromSeparatedChar(first[field], '/')}
      secondCompareValue={extractFromSeparatedChar(second[field], '/')}
      isCompareMoreAndLess={!!badge}
      compareIconDirection={badge}
    />
  ));
}

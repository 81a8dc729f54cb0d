import { ELECTRIC_FUEL_TYPE } from '@/core/config/constants';
import { addComma, getChangedFuelType } from '@/core/format';

import { extractFromSeparatedChar } from '../compareValues';
import type { BadgeDirection } from '../rows/cells';
import { CompareRow } from '../rows/CompareRow';
import { CompareSection } from '../rows/CompareSection';
import type { CarCompareDetail, CellValue, SectionProps } from '../types';

const FUELS_WITH_MOTOR = ['하이브리드', '플러그인 하이브리드', ELECTRIC_FUEL_TYPE];

/** Formats the technical data of a car for the table. Data that the car can't have become null, such as a fuel tank. */
function formatSpecForTable(spec: CarCompareDetail): Partial<Record<keyof CarCompareDetail, CellValue>> {
  const { fuel_type: fuel, engine_size: size, weight } = spec;
  const hasElectricMotor = FUELS_WITH_MOTOR.includes(fuel ?? '');
  const hasFuelTank = fuel !== ELECTRIC_FUEL_TYPE;
  return {
    ...spec,
    fuel_type: fuel && getChangedFuelType(fuel),
    engine_size: size && addComma(size),
    weight: weight && addComma(weight),
    // These two rows are about the engine. For cars with an electric motor, the server has separate fields for it.
    torque: hasElectricMotor ? spec.engine_torque : spec.torque,
    power: hasElectricMotor ? spec.engine_power : spec.power,
    fuel_efficiency_motor: hasElectricMotor ? spec.fuel_efficiency_motor : null,
    fuel_efficiency: hasFuelTank ? spec.fuel_efficiency : null,
    fuel_tank: hasFuelTank ? spec.fuel_tank : null,
  };
}

type SpecRow = {
  title: string;
  subTitle?: string;
  field: keyof CarCompareDetail;
  /** Which car gets a badge with the difference: the car with the lower or with the higher value. Undefined: none. */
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

/** The technical data of both cars, with one row for each field. */
function DefaultSpecTable({ firstSpec, secondSpec }: Record<'firstSpec' | 'secondSpec', CarCompareDetail>) {
  const first = formatSpecForTable(firstSpec);
  const second = formatSpecForTable(secondSpec);
  return ROWS.map(({ field, badge, ...row }) => (
    <CompareRow
      key={field}
      {...row}
      firstValue={first[field]}
      secondValue={second[field]}
      // The torque is a text such as "27.0/1500-4500", and so is the power. Only the part before the "/" is compared.
      firstCompareValue={extractFromSeparatedChar(first[field], '/')}
      secondCompareValue={extractFromSeparatedChar(second[field], '/')}
      isCompareMoreAndLess={badge !== undefined}
      compareIconDirection={badge}
    />
  ));
}

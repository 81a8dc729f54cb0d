import { CHANGED_FUEL_TYPE_NAME, SUPER_CHARGER, SUPER_TURBO_CHARGER } from '@/core/config/constants';

export const SEARCH_CAR_TYPE_NAME = { nonElectricCar: '일반차', electricCar: '전기차' } as const;

export const CAR_TYPE_LIST = [
  '경차',
  '세단',
  'SUV',
  '왜건',
  '해치백',
  '미니밴',
  '트럭',
  '쿠페',
  '컨버터블',
  '화물밴',
] as const;
export type CarTypeName = (typeof CAR_TYPE_LIST)[number];
export const ELECTRIC_CAR_TYPE_LIST: readonly string[] = [
  '세단',
  'SUV',
  '해치백',
  '미니밴',
  '트럭',
] satisfies CarTypeName[];
export const FUEL_TYPE_LIST = ['디젤', '가솔린', 'LPG', '하이브리드', 'PHEV'];
export const DRIVING_SYSTEM_LIST = ['후륜구동', '4륜구동', '전륜구동'];
export const ENGINE_TYPE_LIST = ['3기통', '4기통', '6기통', '8기통', '10기통', '12기통'];
export const INTAKE_SYSTEM_LIST = ['자연흡기', SUPER_TURBO_CHARGER];
export const TRANSMISSION_TYPE_LIST = ['자동', '수동'];
export const CAPACITY_LIST = [2, 4, 5, 6, 7, 8, 9, 10];
export const ELECTRIC_CAPACITY_LIST = [2, 4, 5, 6, 7];

/** The label of the button for the highest number of seats: "10명 이상" means 10 or more. */
export const MAX_CAPACITY = `${CAPACITY_LIST.at(-1)}명 이상`;

function getReplacedStrList(list: readonly string[], oldValue: string, newValue: string): string[] {
  const position = list.indexOf(oldValue);
  return list.map((item, index) => (index === position ? newValue : item));
}

/** Converts the labels of the intake systems to the server's names. */
export const getIntakeSystemList = (list: readonly string[]) =>
  getReplacedStrList(list, SUPER_TURBO_CHARGER, SUPER_CHARGER);

/** Converts the labels of the fuels to the server's names. Only those of diesel and gasoline differ. */
export function getChangedFuelTypeList(fuelLabels: readonly string[]): string[] {
  const { diesel, prevDiesel, gasoline, prevGasoline } = CHANGED_FUEL_TYPE_NAME;
  return fuelLabels.map((fuel) => {
    if (fuel === diesel) return prevDiesel;
    if (fuel === gasoline) return prevGasoline;
    return fuel;
  });
}

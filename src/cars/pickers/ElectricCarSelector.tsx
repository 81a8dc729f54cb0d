import { useEffectEvent, useLayoutEffect } from 'react';

import type { CarListQuery, CarSelection } from '@/cars/types';
import { ELECTRIC_CAR } from '@/core/config/constants';

import { CATALOGUE_LEVELS, SelectorStage, type StageProps } from './SelectorStage';
import { ELECTRIC_FILTER } from './useCarPicker';

const [, ...LOWER_LEVELS] = CATALOGUE_LEVELS;
/** The parts of the breadcrumb: electric cars, brand, model, year, grade. The first part leads back to all brands. */
const ELECTRIC_STAGES = [
  { label: ELECTRIC_CAR, title: '' },
  { label: CATALOGUE_LEVELS[0].label, title: '전기차 브랜드를 선택하세요' },
  ...LOWER_LEVELS,
];
const LABELS = ELECTRIC_STAGES.map(({ label }) => label);

type Props = StageProps & {
  /** The sale states of the cars to list, separated by commas. */
  carStatusParam: string;
  loadBrands: (filter: CarListQuery) => void;
  handleSelectorListSet: (names: string[]) => void;
  handleCarDataSet: (selection: CarSelection) => void;
  handleElectricCarDisable: () => void;
};

/** The part of a car picker that lists only electric cars. A row below the list of all brands opens it. */
export function ElectricCarSelector({
  carStatusParam: carStatus,
  loadBrands,
  handleSelectorListSet,
  handleCarDataSet,
  handleElectricCarDisable,
  ...props
}: Props) {
  // The electric brands are stage 1. If the user goes back to stage 0, this part closes.
  const isOpen = props.stage > 0;

  const showElectricBrands = useEffectEvent(() => {
    handleSelectorListSet([ELECTRIC_CAR]);
    loadBrands({ carStatus, ...ELECTRIC_FILTER });
  });
  const returnToAllBrands = useEffectEvent(() => {
    handleElectricCarDisable();
    handleSelectorListSet([]);
    handleCarDataSet({});
    loadBrands({ carStatus });
  });
  // In a layout effect, the new load starts before the next paint. Otherwise the previous list would flash up.
  useLayoutEffect(() => {
    if (isOpen) showElectricBrands();
    else returnToAllBrands();
  }, [isOpen]);

  return (
    <SelectorStage
      {...props}
      isElectricCar
      labels={LABELS}
      title={ELECTRIC_STAGES[props.stage]?.title ?? ''}
    />
  );
}

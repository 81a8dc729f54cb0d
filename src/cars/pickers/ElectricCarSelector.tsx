import { useEffectEvent, useLayoutEffect } from 'react';

import type { CarListQuery, CarSelection } from '@/cars/types';
import { ELECTRIC_CAR } from '@/core/config/constants';

import { CATALOGUE_LEVELS, SelectorStage, type StageProps } from './SelectorStage';
import { ELECTRIC_FILTER } from './useCarPicker';

const [, ...LOWER_LEVELS] = CATALOGUE_LEVELS;
/**
 * The stages for the breadcrumb. Stage 0 is the row "전기차" (electric cars), which has opened this part of the picker.
 */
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
  handleCarDataSet: (draft: CarSelection) => void;
  handleElectricCarDisable: () => void;
};

/**
 * The part of a car picker that lists only electric cars. It opens when the user taps "전기차" (electric cars) below the
 * brands, and closes when the user returns to stage 0. The props come from `useCarPicker`, which has all the state.
 */
export function ElectricCarSelector({
  carStatusParam: carStatus,
  loadBrands,
  handleSelectorListSet,
  handleCarDataSet,
  handleElectricCarDisable,
  ...props
}: Props) {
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
  // A layout effect runs before the next paint. So the user never sees the previous list of brands.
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

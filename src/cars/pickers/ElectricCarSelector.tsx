import { useEffectEvent, useLayoutEffect } from 'react';

import type { CarListQuery, CarSelection } from '@/cars/types';
import { ELECTRIC_CAR } from '@/core/config/constants';

import { LEVELS, SelectorStage, type StageProps } from './SelectorStage';
import { ELECTRIC_FILTER } from './useCarPicker';

const [, ...LOWER_LEVELS] = LEVELS;
/** The stages of this branch, which begins with the choice to enter it. */
const STAGES = [
  { label: ELECTRIC_CAR, title: '' },
  { label: LEVELS[0].label, title: '전기차 브랜드를 선택하세요' },
  ...LOWER_LEVELS,
];
const LABELS = STAGES.map(({ label }) => label);

type Props = StageProps & {
  /** The sheet's sale states, joined with ",". */
  carStatusParam: string;
  loadBrands: (filter: CarListQuery) => void;
  handleSelectorListSet: (names: string[]) => void;
  handleCarDataSet: (draft: CarSelection) => void;
  handleElectricCarDisable: () => void;
};

/** The branch of a car sheet that offers electric cars only: its stages 1 to 4. The sheet keeps all state. */
export function ElectricCarSelector({
  carStatusParam: carStatus,
  loadBrands,
  handleSelectorListSet,
  handleCarDataSet,
  handleElectricCarDisable,
  ...props
}: Props) {
  const isEntered = props.stage > 0;

  const enter = useEffectEvent(() => {
    handleSelectorListSet([ELECTRIC_CAR]);
    loadBrands({ carStatus, ...ELECTRIC_FILTER });
  });
  const leave = useEffectEvent(() => {
    handleElectricCarDisable();
    handleSelectorListSet([]);
    handleCarDataSet({});
    loadBrands({ carStatus });
  });
  // Before the frame is painted, so that the brands of the other branch never show.
  useLayoutEffect(() => (isEntered ? enter() : leave()), [isEntered]);

  return <SelectorStage {...props} isElectricCar labels={LABELS} title={STAGES[props.stage]?.title ?? ''} />;
}

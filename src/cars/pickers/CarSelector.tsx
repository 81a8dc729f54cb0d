import { ElectricCarSelector } from './ElectricCarSelector';
import { CATALOGUE_LEVELS, SelectorStage, type SheetOptions } from './SelectorStage';
import type { CarPicker } from './useCarPicker';

const LABELS = CATALOGUE_LEVELS.map(({ label }) => label);

type Props = SheetOptions & {
  picker: CarPicker;
  /** The beginning of the title, such as "the first car's" in Korean. The lists of electric cars have none. */
  titlePrefix?: string;
  handleClose: () => void;
};

/** Shows the current list of a car picker: brands, models, model years or grades, of all cars or of electric cars. */
export function CarSelector({ picker, titlePrefix = '', ...sheetProps }: Props) {
  const { stageProps, electricProps } = picker;
  if (picker.isElectric) return <ElectricCarSelector {...stageProps} {...electricProps} {...sheetProps} />;
  return (
    <SelectorStage
      {...stageProps}
      {...sheetProps}
      labels={LABELS}
      title={titlePrefix + CATALOGUE_LEVELS[stageProps.stage]?.title}
      handleElectricCarEnable={picker.showElectricCars}
    />
  );
}

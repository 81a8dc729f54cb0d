import { ElectricCarSelector } from './ElectricCarSelector';
import { CATALOGUE_LEVELS, SelectorStage, type SheetOptions } from './SelectorStage';
import type { CarPicker } from './useCarPicker';

const LABELS = CATALOGUE_LEVELS.map(({ label }) => label);

type Props = SheetOptions & {
  picker: CarPicker;
  /** The beginning of the title, such as "the first car's". It is not used in the lists of electric cars. */
  titlePrefix?: string;
  handleClose: () => void;
};

/** Shows the current list of a car picker. All sheets in which the user picks a car consist of this component. */
export function CarSelector({ picker, titlePrefix = '', ...sheetProps }: Props) {
  const { stages, electric } = picker;
  if (picker.isElectric) return <ElectricCarSelector {...stages} {...electric} {...sheetProps} />;
  return (
    <SelectorStage
      {...stages}
      {...sheetProps}
      labels={LABELS}
      title={titlePrefix + CATALOGUE_LEVELS[stages.stage]?.title}
      handleElectricCarEnable={picker.enterElectric}
    />
  );
}

import { ElectricCarSelector } from './ElectricCarSelector';
import { LEVELS, SelectorStage, type GradeStageProps } from './SelectorStage';
import type { CarWalk } from './useCarPicker';

const LABELS = LEVELS.map(({ label }) => label);

type Props = GradeStageProps & {
  picker: CarWalk;
  /** Stands before the titles, except in the electric branch. */
  titlePrefix?: string;
  handleClose: () => void;
};

/** The body of every car sheet: renders the stage at which a walk stands. */
export function CarSelector({ picker: walk, titlePrefix = '', ...sheet }: Props) {
  const { stages, electric } = walk;
  if (walk.isElectric) return <ElectricCarSelector {...stages} {...electric} {...sheet} />;
  return (
    <SelectorStage
      {...stages}
      {...sheet}
      labels={LABELS}
      title={titlePrefix + LEVELS[stages.stage]?.title}
      handleElectricCarEnable={walk.enterElectric}
    />
  );
}

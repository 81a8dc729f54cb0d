import { ElectricCarSelector } from './ElectricCarSelector';
import { SelectorStage, STAGE_LABELS, STAGE_TITLES, type GradeStageProps } from './SelectorStage';
import type { CarWalk } from './useCarWalk';

type Props = GradeStageProps & {
  walk: CarWalk;
  /** Stands before the titles, except in the electric branch. */
  titlePrefix?: string;
  handleClose: () => void;
};

/** The body of every car sheet: renders the stage at which a walk stands. */
export function CarSelector({ walk, titlePrefix = '', ...sheet }: Props) {
  const { stages, electric } = walk;
  if (walk.isElectric) return <ElectricCarSelector {...stages} {...electric} {...sheet} />;
  return (
    <SelectorStage
      {...stages}
      {...sheet}
      labels={STAGE_LABELS}
      title={titlePrefix + STAGE_TITLES[stages.stage]}
      handleElectricCarEnable={walk.enterElectric}
    />
  );
}

import type { CarBrand, CarGrade, CarModel, CarModelYear } from '@/cars/types';
import { ELECTRIC_CAR } from '@/core/config/constants';
import { useAppSelector } from '@/core/state/store';
import { SelectListItem } from '@/ui/modals/selectSheetParts';

import { SelectListItemText } from './rowParts';
import { CarBrandSelectList, CarGradeSelectList, CarModelSelectList, CarYearSelectList } from './selectLists';
import { SelectorFrame, type SelectorFrameProps } from './SelectorFrame';

/** What each sheet decides for itself. */
export type GradeStageProps = {
  /** The grades begin with a row for the model year as a whole. */
  isCarTag?: boolean;
  isStatusTag?: boolean;
  selectedGradeIdList?: readonly number[];
  handleGradeClick: (grade: CarGrade) => void;
  handleNoGradeClick?: () => void;
};

export type StageProps = GradeStageProps &
  Omit<SelectorFrameProps, 'labels' | 'title'> & {
    handleBrandClick: (brand: CarBrand) => void;
    handleModelClick: (model: CarModel) => void;
    handleYearClick: (modelYear: CarModelYear) => void;
  };

type ListProps = StageProps & { isElectricCar?: boolean; handleElectricCarEnable?: () => void };

/** The levels of the catalogue from the brands down: what a sheet calls each, and where the store has it. */
export const LEVELS = [
  {
    label: '브랜드',
    title: '브랜드를 선택하세요',
    loading: 'isCarBrandListFetching',
    error: 'carBrandErrorData',
    Rows: BrandRows,
  },
  {
    label: '모델',
    title: '모델을 선택하세요',
    loading: 'isCarModelListFetching',
    error: 'carModelErrorData',
    Rows: ModelRows,
  },
  {
    label: '연식',
    title: '연식을 선택하세요',
    loading: 'isCarYearListFetching',
    error: 'carYearErrorData',
    Rows: YearRows,
  },
  {
    label: '등급',
    title: '등급을 선택하세요',
    loading: 'isCarGradeListFetching',
    error: 'carGradeErrorData',
    Rows: GradeRows,
  },
] as const;

type Props = ListProps & SelectorFrameProps;

/** One stage of a car sheet, in either branch. */
export function SelectorStage(props: Props) {
  const { stage, isElectricCar } = props;
  // The electric branch is a stage of its own, so every level comes one stage later there.
  const level = LEVELS[isElectricCar ? stage - 1 : stage];
  const isLoading = useAppSelector(({ car }) => LEVELS.some(({ loading }) => car[loading]));
  const hasFailed = useAppSelector(({ car }) => Boolean(level && car[level.error]?.message));
  return (
    <SelectorFrame
      {...props}
      isLoading={isLoading}
      hasFailed={hasFailed}
      failureText="차량을 불러오지 못했습니다."
    >
      {level && <level.Rows {...props} />}
    </SelectorFrame>
  );
}

function BrandRows({ handleBrandClick, handleElectricCarEnable }: ListProps) {
  const list = useAppSelector(({ car }) => car.carBrandList);
  return (
    <>
      <CarBrandSelectList list={list} handleListPress={handleBrandClick} />
      {handleElectricCarEnable && <PlainRow text={ELECTRIC_CAR} onPress={handleElectricCarEnable} />}
    </>
  );
}

function ModelRows({ handleModelClick }: ListProps) {
  const list = useAppSelector(({ car }) => car.carModelList);
  return <CarModelSelectList list={list} handleListPress={handleModelClick} />;
}

function YearRows({ handleYearClick }: ListProps) {
  const list = useAppSelector(({ car }) => car.carYearList);
  return <CarYearSelectList list={list} handleListPress={handleYearClick} />;
}

function GradeRows(props: ListProps) {
  const list = useAppSelector(({ car }) => car.carGradeList);
  return (
    <>
      {props.isCarTag && <PlainRow text="등급선택안함" onPress={() => props.handleNoGradeClick?.()} />}
      <CarGradeSelectList
        list={list}
        isElectricCar={props.isElectricCar}
        isStatusTag={props.isStatusTag}
        selectedGradeIdList={props.selectedGradeIdList}
        handleListPress={props.handleGradeClick}
      />
    </>
  );
}

function PlainRow({ text, onPress }: { text: string; onPress: () => void }) {
  return (
    <SelectListItem handleListClick={onPress}>
      <SelectListItemText text={text} />
    </SelectListItem>
  );
}

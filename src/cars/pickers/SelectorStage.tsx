import type { CarBrand, CarGrade, CarModel, CarModelYear } from '@/cars/types';
import { ELECTRIC_CAR } from '@/core/config/constants';
import { useAppSelector } from '@/core/state/store';
import { SelectListItem } from '@/ui/modals/selectSheetParts';

import { SelectListItemText } from './rowParts';
import { CarBrandSelectList, CarGradeSelectList, CarModelSelectList, CarYearSelectList } from './selectLists';
import { SelectorFrame, type SelectorFrameProps } from './SelectorFrame';

/** Each sheet with a car picker sets these props in its own way. */
export type SheetOptions = {
  /** Adds a row above the grades, for users who want the whole model year and no single grade. */
  isCarTag?: boolean;
  /** Shows the sale state of grades that are not simply on sale. */
  isStatusTag?: boolean;
  /** These grades are grey, because they are chosen already. */
  selectedGradeIdList?: readonly number[];
  handleGradeClick: (grade: CarGrade) => void;
  handleNoGradeClick?: () => void;
};

export type StageProps = SheetOptions &
  Omit<SelectorFrameProps, 'labels' | 'title'> & {
    handleBrandClick: (brand: CarBrand) => void;
    handleModelClick: (model: CarModel) => void;
    handleYearClick: (modelYear: CarModelYear) => void;
  };

type RowsProps = StageProps & { isElectricCar?: boolean; handleElectricCarEnable?: () => void };

/**
 * The lists of a car picker, in their order. Each has its texts, its fields in the slice `car`, and a component for its
 * rows.
 */
export const CATALOGUE_LEVELS = [
  {
    label: '브랜드',
    title: '브랜드를 선택하세요',
    loadingField: 'isCarBrandListFetching',
    errorField: 'carBrandErrorData',
    Rows: BrandRows,
  },
  {
    label: '모델',
    title: '모델을 선택하세요',
    loadingField: 'isCarModelListFetching',
    errorField: 'carModelErrorData',
    Rows: ModelRows,
  },
  {
    label: '연식',
    title: '연식을 선택하세요',
    loadingField: 'isCarYearListFetching',
    errorField: 'carYearErrorData',
    Rows: YearRows,
  },
  {
    label: '등급',
    title: '등급을 선택하세요',
    loadingField: 'isCarGradeListFetching',
    errorField: 'carGradeErrorData',
    Rows: GradeRows,
  },
] as const;

type Props = RowsProps & SelectorFrameProps;

/** Shows one list of a car picker: brands, models, model years or grades. */
export function SelectorStage(props: Props) {
  const { stage, isElectricCar } = props;
  // Usually, the brands are stage 0. For electric cars, they are stage 1: stage 0 has no list, and leads back to all
  // brands.
  const level = CATALOGUE_LEVELS[isElectricCar ? stage - 1 : stage];
  const isLoading = useAppSelector(({ car }) =>
    CATALOGUE_LEVELS.some(({ loadingField }) => car[loadingField]),
  );
  const hasFailed = useAppSelector(({ car }) => Boolean(level && car[level.errorField]?.message));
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

/** The brands, and below them a row that opens the lists of electric cars. */
function BrandRows({ handleBrandClick, handleElectricCarEnable }: RowsProps) {
  const list = useAppSelector(({ car }) => car.carBrandList);
  return (
    <>
      <CarBrandSelectList list={list} handleListPress={handleBrandClick} />
      {handleElectricCarEnable && <TextRow text={ELECTRIC_CAR} onPress={handleElectricCarEnable} />}
    </>
  );
}

function ModelRows({ handleModelClick }: RowsProps) {
  const list = useAppSelector(({ car }) => car.carModelList);
  return <CarModelSelectList list={list} handleListPress={handleModelClick} />;
}

function YearRows({ handleYearClick }: RowsProps) {
  const list = useAppSelector(({ car }) => car.carYearList);
  return <CarYearSelectList list={list} handleListPress={handleYearClick} />;
}

/** The grades of a model year. For a tag of a post, the user can also choose the whole model year in the first row. */
function GradeRows(props: RowsProps) {
  const list = useAppSelector(({ car }) => car.carGradeList);
  return (
    <>
      {props.isCarTag && <TextRow text="등급선택안함" onPress={() => props.handleNoGradeClick?.()} />}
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

/** A row that has only a text, such as "전기차" (electric cars). */
function TextRow({ text, onPress }: { text: string; onPress: () => void }) {
  return (
    <SelectListItem handleListClick={onPress}>
      <SelectListItemText text={text} />
    </SelectListItem>
  );
}

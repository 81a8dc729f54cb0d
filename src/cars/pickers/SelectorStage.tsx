import { ScrollView, StyleSheet, View } from 'react-native';

import type { CarBrand, CarGrade, CarModel, CarModelYear } from '@/cars/types';
import { ELECTRIC_CAR } from '@/core/config/constants';
import { useAppSelector } from '@/core/state/store';
import { LoadFailure } from '@/ui/layout/LoadFailure';
import { HomeIndicatorSpace } from '@/ui/modals/HomeIndicatorSpace';
import { SelectListItem, SelectSheetHeader } from '@/ui/modals/SelectSheet';

import { SelectListItemText } from './rowParts';
import { CarBrandSelectList, CarGradeSelectList, CarModelSelectList, CarYearSelectList } from './selectLists';
import { SelectorBreadcrumb } from './SelectorBreadcrumb';
import { SelectSheetScrollArea } from './SelectSheetScrollArea';

export const STAGE_LABELS = ['브랜드', '모델', '연식', '등급'];
export const STAGE_TITLES = [
  '브랜드를 선택하세요',
  '모델을 선택하세요',
  '연식을 선택하세요',
  '등급을 선택하세요',
];

/** What each sheet decides for itself. */
export type GradeStageProps = {
  /** The grades begin with a row for the model year as a whole. */
  isCarTag?: boolean;
  isStatusTag?: boolean;
  selectedGradeIdList?: readonly number[];
  handleGradeClick: (grade: CarGrade) => void;
  handleNoGradeClick?: () => void;
};

export type StageProps = GradeStageProps & {
  stage: number;
  /** The name chosen at each stage passed. */
  selectedSelectorList: readonly string[];
  handleBrandClick: (brand: CarBrand) => void;
  handleModelClick: (model: CarModel) => void;
  handleYearClick: (modelYear: CarModelYear) => void;
  handleSelectorClick: (stage: number) => void;
  handlePrevStageSet: () => void;
  /** Repeats the load of the stage's rows. */
  loadAgain: () => void;
  handleClose: () => void;
};

type ListProps = StageProps & { isElectricCar?: boolean; handleElectricCarEnable?: () => void };

/** One stage of a car sheet, in either branch: header, breadcrumb and the rows to choose from. */
export function SelectorStage({ labels, title, ...props }: ListProps & { labels: string[]; title: string }) {
  const { stage, isElectricCar } = props;
  const isLoading = useAppSelector(
    ({ car }) =>
      car.isCarBrandListFetching ||
      car.isCarModelListFetching ||
      car.isCarYearListFetching ||
      car.isCarGradeListFetching,
  );
  const hasFailed = useAppSelector(({ car }) => {
    const errors = [
      car.carBrandErrorData,
      car.carModelErrorData,
      car.carYearErrorData,
      car.carGradeErrorData,
    ];
    return Boolean(errors[levelOf(stage, isElectricCar)]?.message);
  });
  return (
    <View style={styles.sheet}>
      <SelectSheetHeader
        isBackBtn
        isBackBtnActive={stage > 0}
        title={title}
        handleBackBtnClick={props.handlePrevStageSet}
        handleClose={props.handleClose}
      />
      <SelectorBreadcrumb
        stage={stage}
        list={labels}
        selectedList={props.selectedSelectorList}
        handleSelectorClick={props.handleSelectorClick}
      />
      {/* During a load the store holds the list of an earlier choice, whose rows must not be tapped. */}
      {!isLoading && (
        <SelectSheetScrollArea>
          <ScrollView key={stage} contentContainerStyle={styles.rows}>
            <StageList {...props} />
            {hasFailed && <LoadFailure text="차량을 불러오지 못했습니다." onRetry={props.loadAgain} />}
            <HomeIndicatorSpace />
          </ScrollView>
        </SelectSheetScrollArea>
      )}
    </View>
  );
}

/** The electric branch is a stage of its own, so every level comes one stage later there. */
const levelOf = (stage: number, isElectricCar = false) => (isElectricCar ? stage - 1 : stage);

function StageList({ stage, isElectricCar, handleElectricCarEnable, ...props }: ListProps) {
  const { carBrandList, carModelList, carYearList, carGradeList } = useAppSelector(({ car }) => car);
  switch (levelOf(stage, isElectricCar)) {
    case 0:
      return (
        <>
          <CarBrandSelectList list={carBrandList} handleListPress={props.handleBrandClick} />
          {handleElectricCarEnable && <PlainRow text={ELECTRIC_CAR} onPress={handleElectricCarEnable} />}
        </>
      );
    case 1:
      return <CarModelSelectList list={carModelList} handleListPress={props.handleModelClick} />;
    case 2:
      return <CarYearSelectList list={carYearList} handleListPress={props.handleYearClick} />;
    case 3:
      return (
        <>
          {props.isCarTag && <PlainRow text="등급선택안함" onPress={() => props.handleNoGradeClick?.()} />}
          <CarGradeSelectList
            list={carGradeList}
            isElectricCar={isElectricCar}
            isStatusTag={props.isStatusTag}
            selectedGradeIdList={props.selectedGradeIdList}
            handleListPress={props.handleGradeClick}
          />
        </>
      );
    default:
      return null;
  }
}

function PlainRow({ text, onPress }: { text: string; onPress: () => void }) {
  return (
    <SelectListItem handleListClick={onPress}>
      <SelectListItemText text={text} />
    </SelectListItem>
  );
}

const styles = StyleSheet.create({
  sheet: { flex: 1 },
  rows: { paddingBottom: 104 },
});

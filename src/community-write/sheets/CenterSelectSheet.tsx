/*
 * Leads the user through four steps, brand, region, district and centre, and dispatches the chosen
 * centre to the store. The current step has no state of its own: it is the number of names in
 * `chosenNames`, so adding a name moves forward and cutting the array moves back. A choice in one
 * of the first three steps starts the load of the next step's rows, which arrive through the slice
 * `location`. The last step loads nothing; it stores the choice and closes the sheet.
 */
import { useEffectEvent, useLayoutEffect, useState } from 'react';
import { StyleSheet } from 'react-native';

import { handleCarBrandDataLoadAction } from '@/cars/carSlice';
import {
  handleCenterDataLoadAction,
  handleCityDataLoadAction,
  handleDistrictDataLoadAction,
} from '@/cars/locationSlice';
import { ListItemRightText, SelectListItemText } from '@/cars/pickers/rowParts';
import { SelectorFrame } from '@/cars/pickers/SelectorFrame';
import { usePickerListLoader } from '@/cars/pickers/usePickerListLoader';
import { handleServiceCenterDataSetAction, handleShowroomDataSetAction } from '@/cars/selectionListSlice';
import type { CenterRow } from '@/cars/types';
import { CENTER_TYPE } from '@/core/config/constants';
import type { LoadError } from '@/core/state/loadReducers';
import { useAppDispatch, useAppSelector } from '@/core/state/store';
import { Colors } from '@/core/theme';
import { EmptyListNotice } from '@/ui/lists/EmptyListNotice';
import { SelectListItem } from '@/ui/modals/selectSheetParts';
import { Typography } from '@/ui/text/Typography';

/** The differences between the pickers for showrooms and for service centres. */
const CENTER_KINDS = {
  showroomData: {
    type: CENTER_TYPE.showroom,
    title: '전시장을 선택하세요',
    label: '전시장',
    emptyText: '등록된 전시장이 없습니다.',
    createStoreAction: handleShowroomDataSetAction,
  },
  serviceCenterData: {
    type: CENTER_TYPE.serviceCenter,
    title: 'A/S센터를 선택하세요',
    label: 'A/S센터',
    emptyText: '등록된 A/S센터가 없습니다.',
    createStoreAction: handleServiceCenterDataSetAction,
  },
};

/**
 * The number decides which text appears, but the text shows `avg_score` as received: "4.5" gives
 * "평균 총점 4.5점". Null counts as no rating yet, like 0, because `Number(null)` is 0. A missing score
 * becomes NaN, which fails both comparisons, so the row gets no score text.
 */
function describeScore({ avg_score }: CenterRow): string | undefined {
  const score = Number(avg_score);
  if (score > 0) return `평균 총점 ${avg_score}점`;
  return score === 0 ? '평점이 등록되지 않았습니다.' : undefined;
}

type Row = { name: string; count?: number; score?: string; choose: () => void };
/**
 * `rows` is undefined as long as the store has no `infos` for the step; the sheet then treats it
 * as an empty list.
 */
type Step = { title: string; label: string; rows?: Row[]; error: LoadError };

type Props = {
  /** The field of the slice `selectionList` in which the choice is stored. */
  result: keyof typeof CENTER_KINDS;
  handleClose: () => void;
};

/** The picker for a showroom or a service centre. The user first chooses a brand, a region and a district. */
export function CenterSelectSheet({ result, handleClose }: Props) {
  const dispatch = useAppDispatch();
  const { carBrandList, carBrandErrorData, isCarBrandListFetching } = useAppSelector(({ car }) => car);
  const location = useAppSelector((state) => state.location);
  /** The names of the rows that the user has chosen in the earlier steps. */
  const [chosenNames, setChosenNames] = useState<string[]>([]);
  // Kept beside `chosenNames` because the requests and the stored choice need the brand's ID, not
  // its name. The 0 only stands until the first step sets it.
  const [brandId, setBrandId] = useState(0);
  const { loadList, loadAgain } = usePickerListLoader(chosenNames.length);
  const city = chosenNames[1];
  const { type, ...kind } = CENTER_KINDS[result];

  // The store may still contain the rows of an earlier choice. This layout effect removes them before the sheet is
  // visible.
  const loadBrands = useEffectEvent(() => loadList(0, handleCarBrandDataLoadAction({})));
  useLayoutEffect(() => loadBrands(), []);

  const query = { id: brandId, type };
  const steps: Step[] = [
    {
      title: '브랜드를 선택하세요',
      label: '브랜드',
      error: carBrandErrorData,
      rows: carBrandList.map(({ id_carbrand: id, brand }) => ({
        name: brand,
        choose: () => {
          // The new state is only readable at the next render, so the request below takes `id`
          // from the row. `query` would still hold the previous brand.
          setBrandId(id);
          loadList(1, handleCityDataLoadAction({ id, type }));
        },
      })),
    },
    {
      title: '지역을 선택하세요',
      label: '지역',
      error: location.cityErrorData,
      rows: location.cityData.infos?.map(({ area, count }) => ({
        name: area,
        count,
        choose: () => loadList(2, handleDistrictDataLoadAction({ ...query, city: area })),
      })),
    },
    {
      title: '세부 지역을 선택하세요',
      label: '세부 지역',
      error: location.districtErrorData,
      rows: location.districtData.infos?.map(({ area_2, count }) => ({
        name: area_2,
        count,
        // `city` is the second chosen name, which is already in the state at this step. One step
        // earlier the region is only being chosen, so that row passes its own `area`.
        choose: () => loadList(3, handleCenterDataLoadAction({ ...query, city, district: area_2 })),
      })),
    },
    {
      title: kind.title,
      label: kind.label,
      error: location.centerErrorData,
      rows: location.centerData.infos?.map((center) => ({
        name: center.name,
        score: describeScore(center),
        choose: () => {
          dispatch(kind.createStoreAction({ brandId, city, id: center.id, name: center.name }));
          handleClose();
        },
      })),
    },
  ];
  // Ranges from 0 to 3. The last step adds no name, so the index can't run past the end of
  // `steps`.
  const currentStep = chosenNames.length;
  const { title, rows = [], error } = steps[currentStep]!;
  const hasFailed = Boolean(error?.message);

  function chooseRow({ name, choose }: Row): void {
    choose();
    const isLastStep = currentStep === steps.length - 1;
    if (!isLastStep) setChosenNames([...chosenNames, name]);
  }

  // With the names A, B and C, index 1 leaves only A, so the user chooses a region again for the
  // same `brandId`. In the first step the back handler passes -1, and slicing the empty array
  // still gives an empty one.
  const returnToStep = (index: number) => setChosenNames(chosenNames.slice(0, index));

  // A row with a count of 0 still shows it, because only undefined hides the count.
  return (
    <SelectorFrame
      title={title}
      labels={steps.map(({ label }) => label)}
      stage={currentStep}
      selectedSelectorList={chosenNames}
      handleSelectorClick={returnToStep}
      handlePrevStageSet={() => returnToStep(currentStep - 1)}
      isLoading={
        isCarBrandListFetching ||
        location.isCityDataFetching ||
        location.isDistrictDataFetching ||
        location.isCenterDataFetching
      }
      hasFailed={hasFailed}
      failureText="목록을 불러오지 못했습니다."
      loadAgain={loadAgain}
      handleClose={handleClose}
    >
      {rows.length === 0 && !hasFailed && <EmptyListNotice text={kind.emptyText} height={200} />}
      {rows.map((row, index) => (
        <SelectListItem key={index} handleListClick={() => chooseRow(row)}>
          <SelectListItemText text={row.name} />
          {row.count !== undefined && <ListItemRightText text={`${row.count}개`} />}
          {!!row.score && (
            <Typography.L12 color={Colors.base.grey500} style={styles.score}>
              {row.score}
            </Typography.L12>
          )}
        </SelectListItem>
      ))}
    </SelectorFrame>
  );
}

const styles = StyleSheet.create({ score: { marginLeft: 8, flexShrink: 0 } });

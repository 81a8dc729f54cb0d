import { useEffect, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';

import { handleCarBrandDataLoadAction } from '@/cars/carSlice';
import {
  handleCenterDataLoadAction,
  handleCityDataLoadAction,
  handleDistrictDataLoadAction,
} from '@/cars/locationSlice';
import { ListItemRightText, SelectListItemText } from '@/cars/pickers/rowParts';
import { SelectorBreadcrumb } from '@/cars/pickers/SelectorBreadcrumb';
import { SelectSheetScrollArea } from '@/cars/pickers/SelectSheetScrollArea';
import { handleServiceCenterDataSetAction, handleShowroomDataSetAction } from '@/cars/selectionListSlice';
import type { CenterRow } from '@/cars/types';
import { CENTER_TYPE } from '@/core/config/constants';
import { useAppDispatch, useAppSelector } from '@/core/state/store';
import { Colors } from '@/core/theme';
import { HomeIndicatorSpace } from '@/ui/modals/HomeIndicatorSpace';
import { SelectListItem, SelectSheetHeader } from '@/ui/modals/selectSheetParts';
import { Typography } from '@/ui/text/Typography';

const KINDS = {
  [CENTER_TYPE.showroom]: {
    title: '전시장을 선택하세요',
    label: '전시장',
    keep: handleShowroomDataSetAction,
  },
  [CENTER_TYPE.serviceCenter]: {
    title: 'A/S센터를 선택하세요',
    label: 'A/S센터',
    keep: handleServiceCenterDataSetAction,
  },
};

function describeScore({ avg_score }: CenterRow): string | undefined {
  const score = Number(avg_score);
  if (score > 0) return `평균 총점 ${avg_score}점`;
  return score === 0 ? '평점이 등록되지 않았습니다.' : undefined;
}

type Row = { name: string; count?: number; score?: string; choose: () => void };
type Step = { title: string; label: string; rows?: Row[] };

/** From a brand by way of region and district to one of its showrooms or service centres. */
export function CenterSelectSheet({
  type,
  handleClose,
}: {
  type: keyof typeof KINDS;
  handleClose: () => void;
}) {
  const dispatch = useAppDispatch();
  const { carBrandList, isCarBrandListFetching } = useAppSelector(({ car }) => car);
  const location = useAppSelector((state) => state.location);
  /** The names chosen so far, one for each step passed. */
  const [trail, setTrail] = useState<string[]>([]);
  const [brandId, setBrandId] = useState(0);
  const [, city] = trail;
  const kind = KINDS[type];

  useEffect(() => {
    dispatch(handleCarBrandDataLoadAction({}));
  }, [dispatch]);

  const query = { id: brandId, type };
  const steps: Step[] = [
    {
      title: '브랜드를 선택하세요',
      label: '브랜드',
      rows: carBrandList.map(({ id_carbrand: id, brand }) => ({
        name: brand,
        choose: () => {
          setBrandId(id);
          dispatch(handleCityDataLoadAction({ id, type }));
        },
      })),
    },
    {
      title: '지역을 선택하세요',
      label: '지역',
      rows: location.cityData.infos?.map(({ area, count }) => ({
        name: area,
        count,
        choose: () => dispatch(handleDistrictDataLoadAction({ ...query, city: area })),
      })),
    },
    {
      title: '세부 지역을 선택하세요',
      label: '세부 지역',
      rows: location.districtData.infos?.map(({ area_2, count }) => ({
        name: area_2,
        count,
        choose: () => dispatch(handleCenterDataLoadAction({ ...query, city, district: area_2 })),
      })),
    },
    {
      title: kind.title,
      label: kind.label,
      rows: location.centerData.infos?.map((center) => ({
        name: center.name,
        score: describeScore(center),
        choose: () => {
          dispatch(kind.keep({ brandId, city, id: center.id, name: center.name }));
          handleClose();
        },
      })),
    },
  ];
  const stage = trail.length;
  const { title, rows } = steps[stage]!;

  function press({ name, choose }: Row): void {
    choose();
    if (stage < steps.length - 1) setTrail([...trail, name]);
  }

  const isLoading =
    isCarBrandListFetching ||
    location.isCityDataFetching ||
    location.isDistrictDataFetching ||
    location.isCenterDataFetching;
  const goTo = (earlier: number) => setTrail(trail.slice(0, earlier));

  return (
    <View style={styles.sheet}>
      <SelectSheetHeader
        isBackBtn
        isBackBtnActive={stage > 0}
        title={title}
        handleBackBtnClick={() => goTo(stage - 1)}
        handleClose={handleClose}
      />
      <SelectorBreadcrumb
        stage={stage}
        list={steps.map(({ label }) => label)}
        selectedList={trail}
        handleSelectorClick={goTo}
      />
      {!isLoading && (
        <SelectSheetScrollArea>
          <ScrollView key={stage}>
            {rows?.map((row, index) => (
              <SelectListItem key={index} handleListClick={() => press(row)}>
                <SelectListItemText text={row.name} />
                {row.count !== undefined && <ListItemRightText text={`${row.count}개`} />}
                {!!row.score && (
                  <Typography.L12 color={Colors.base.grey500} style={styles.score}>
                    {row.score}
                  </Typography.L12>
                )}
              </SelectListItem>
            ))}
            <HomeIndicatorSpace />
          </ScrollView>
        </SelectSheetScrollArea>
      )}
    </View>
  );
}

const styles = StyleSheet.create({ sheet: { flex: 1 }, score: { marginLeft: 8, flexShrink: 0 } });

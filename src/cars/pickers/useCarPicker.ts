import { useEffectEvent, useLayoutEffect, useState } from 'react';

import {
  handleCarBrandDataLoadAction,
  handleCarGradeDataLoadAction,
  handleCarModelDataLoadAction,
  handleCarYearDataLoadAction,
} from '@/cars/carSlice';
import type { CarBrand, CarListQuery, CarModel, CarModelYear, CarSelection } from '@/cars/types';
import { ELECTRIC_FUEL_TYPE } from '@/core/config/constants';

import { usePickerLoads } from './usePickerLoads';

/** What analytics calls the tap at each level. */
export type WalkStep = '브랜드 선택' | '모델 선택' | '연식 선택' | '등급 선택';

export const ELECTRIC_FILTER: CarListQuery = { option: 'electric', fuelType: ELECTRIC_FUEL_TYPE };

/**
 * The way from a brand down to the grades of a model year. Each tap loads the next level. Going back loads
 * nothing, as the store still holds the lists above.
 */
export function useCarPicker(statusList: readonly number[], onStep?: (step: WalkStep) => void) {
  const [stage, setStage] = useState(0);
  const [isElectric, setElectric] = useState(false);
  const [crumbs, setCrumbs] = useState<string[]>([]);
  const [draft, setDraft] = useState<CarSelection>({});
  const [modelYear, setModelYear] = useState<CarModelYear>();
  const carStatus = statusList.join(',');
  const filter = { carStatus, ...(isElectric && ELECTRIC_FILTER) };

  // The electric branch is a stage of its own.
  const { load, loadAgain } = usePickerLoads(isElectric ? stage - 1 : stage);
  const loadBrands = (query: CarListQuery) => load(0, handleCarBrandDataLoadAction(query));

  // Before the frame is painted, so that the brands of the last sheet never show.
  const begin = useEffectEvent(() => loadBrands({ carStatus }));
  useLayoutEffect(() => begin(), [carStatus]);

  function advance(step: WalkStep, crumb: string, chosen: CarSelection): void {
    onStep?.(step);
    setDraft(chosen);
    setCrumbs([...crumbs, crumb]);
    setStage(stage + 1);
  }

  function returnTo(earlierStage: number): void {
    setCrumbs(crumbs.slice(0, earlierStage));
    setStage(earlierStage);
  }

  return {
    isElectric,
    draft,
    modelYear,
    enterElectric() {
      setElectric(true);
      setStage(1);
    },
    stages: {
      stage,
      selectedSelectorList: crumbs,
      loadAgain,
      handleSelectorClick: returnTo,
      handlePrevStageSet: () => returnTo(Math.max(stage - 1, 0)),
      handleBrandClick({ brand, id_carbrand: brandId }: CarBrand) {
        load(1, handleCarModelDataLoadAction({ brandId, ...filter }));
        advance('브랜드 선택', brand, { brand, brandId });
      },
      handleModelClick({ name: model, id_carmodel: modelId }: CarModel) {
        load(2, handleCarYearDataLoadAction({ modelId, ...filter }));
        advance('모델 선택', model, { ...draft, model, modelId });
      },
      handleYearClick(chosen: CarModelYear) {
        const { name: year, id_carmodel_year: yearId } = chosen;
        load(3, handleCarGradeDataLoadAction({ yearId, ...filter }));
        setModelYear(chosen);
        advance('연식 선택', String(year), { ...draft, year, yearId });
      },
    },
    /** What `ElectricCarSelector` needs beside `stages`. */
    electric: {
      carStatusParam: carStatus,
      loadBrands,
      handleSelectorListSet: setCrumbs,
      handleCarDataSet: setDraft,
      handleElectricCarDisable: () => setElectric(false),
    },
  };
}

export type CarWalk = ReturnType<typeof useCarPicker>;

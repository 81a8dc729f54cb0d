import { useEffectEvent, useLayoutEffect, useState } from 'react';

import {
  handleCarBrandDataLoadAction,
  handleCarGradeDataLoadAction,
  handleCarModelDataLoadAction,
  handleCarYearDataLoadAction,
} from '@/cars/carSlice';
import type { CarBrand, CarListQuery, CarModel, CarModelYear, CarSelection } from '@/cars/types';
import { ELECTRIC_FUEL_TYPE } from '@/core/config/constants';

import { usePickerListLoader } from './usePickerListLoader';

/** The analytics names of the taps in a picker: on a brand, a model, a model year and a grade. */
export type TapAction = '브랜드 선택' | '모델 선택' | '연식 선택' | '등급 선택';

export const ELECTRIC_FILTER: CarListQuery = { option: 'electric', fuelType: ELECTRIC_FUEL_TYPE };

/**
 * The state of a picker in which the user chooses a brand, a model, a model year and a grade, one after the other.
 * Stage 0 shows the brands. Each choice loads the list of the next stage. Going back loads nothing, because the earlier
 * lists are still in the store.
 *
 * Below the brands, there is a row for electric cars. It opens the same lists, but only with electric cars. In these
 * lists, the row itself counts as stage 0, and the brands as stage 1.
 */
export function useCarPicker(statusList: readonly number[], onTap?: (action: TapAction) => void) {
  const [stage, setStage] = useState(0);
  const [isElectric, setElectric] = useState(false);
  /** The name that the user has chosen at each earlier stage, for the breadcrumb. */
  const [chosenNames, setChosenNames] = useState<string[]>([]);
  /** The parts of the car that the user has chosen so far: its brand, model and year. */
  const [draft, setDraft] = useState<CarSelection>({});
  const [modelYear, setModelYear] = useState<CarModelYear>();
  const carStatus = statusList.join(',');
  const filter = { carStatus, ...(isElectric && ELECTRIC_FILTER) };

  const catalogueLevel = isElectric ? stage - 1 : stage;
  const { loadList, loadAgain } = usePickerListLoader(catalogueLevel);
  const loadBrands = (query: CarListQuery) => loadList(0, handleCarBrandDataLoadAction(query));

  // A layout effect runs before the first paint. So the user never sees the brands that an earlier picker has loaded.
  const loadFirstBrands = useEffectEvent(() => loadBrands({ carStatus }));
  useLayoutEffect(() => loadFirstBrands(), [carStatus]);

  /** Stores what the user has chosen, and shows the next stage. */
  function goToNextStage(action: TapAction, chosenName: string, selection: CarSelection): void {
    onTap?.(action);
    setDraft(selection);
    setChosenNames([...chosenNames, chosenName]);
    setStage(stage + 1);
  }

  function goBackTo(earlierStage: number): void {
    setChosenNames(chosenNames.slice(0, earlierStage));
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
    /** Props for `SelectorStage`. */
    stages: {
      stage,
      selectedSelectorList: chosenNames,
      loadAgain,
      handleSelectorClick: goBackTo,
      handlePrevStageSet: () => goBackTo(Math.max(stage - 1, 0)),
      handleBrandClick({ brand, id_carbrand: brandId }: CarBrand) {
        loadList(1, handleCarModelDataLoadAction({ brandId, ...filter }));
        goToNextStage('브랜드 선택', brand, { brand, brandId });
      },
      handleModelClick({ name: model, id_carmodel: modelId }: CarModel) {
        loadList(2, handleCarYearDataLoadAction({ modelId, ...filter }));
        goToNextStage('모델 선택', model, { ...draft, model, modelId });
      },
      handleYearClick(chosen: CarModelYear) {
        const { name: year, id_carmodel_year: yearId } = chosen;
        loadList(3, handleCarGradeDataLoadAction({ yearId, ...filter }));
        setModelYear(chosen);
        goToNextStage('연식 선택', String(year), { ...draft, year, yearId });
      },
    },
    /** Further props for `ElectricCarSelector`. */
    electric: {
      carStatusParam: carStatus,
      loadBrands,
      handleSelectorListSet: setChosenNames,
      handleCarDataSet: setDraft,
      handleElectricCarDisable: () => setElectric(false),
    },
  };
}

export type CarPicker = ReturnType<typeof useCarPicker>;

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
 * The state of a picker in which the user chooses a car from one list after the other. Each list is a stage:
 * - All cars: brands (stage 0), models (1), model years (2), grades (3).
 * - Electric cars: brands (stage 1), models (2), model years (3), grades (4). A row below all brands opens these lists.
 */
export function useCarPicker(statusList: readonly number[], onTap?: (action: TapAction) => void) {
  const [stage, setStage] = useState(0);
  const [isElectric, setElectric] = useState(false);
  /** The name that the user has chosen at each earlier stage, for the breadcrumb. */
  const [chosenNames, setChosenNames] = useState<string[]>([]);
  /** What the user has chosen so far: the brand, then also the model and the year. */
  const [selection, setSelection] = useState<CarSelection>({});
  const [modelYear, setModelYear] = useState<CarModelYear>();
  const carStatus = statusList.join(',');
  const filter = { carStatus, ...(isElectric && ELECTRIC_FILTER) };

  // Brands are level 0, for electric cars too.
  const catalogueLevel = isElectric ? stage - 1 : stage;
  const { loadList, loadAgain } = usePickerListLoader(catalogueLevel);
  const loadBrands = (query: CarListQuery) => loadList(0, handleCarBrandDataLoadAction(query));

  // A layout effect starts the load before the first paint. Otherwise the brands of an earlier picker would flash up.
  const loadFirstBrands = useEffectEvent(() => loadBrands({ carStatus }));
  useLayoutEffect(() => loadFirstBrands(), [carStatus]);

  function selectAndGoToNextStage(action: TapAction, chosenName: string, newSelection: CarSelection): void {
    onTap?.(action);
    setSelection(newSelection);
    setChosenNames([...chosenNames, chosenName]);
    setStage(stage + 1);
  }

  /** Shows an earlier list again. It is still in the store. */
  function goBackTo(earlierStage: number): void {
    setChosenNames(chosenNames.slice(0, earlierStage));
    setStage(earlierStage);
  }

  return {
    isElectric,
    selection,
    modelYear,
    showElectricCars() {
      setElectric(true);
      setStage(1);
    },
    /** Props for `SelectorStage`. */
    stageProps: {
      stage,
      selectedSelectorList: chosenNames,
      loadAgain,
      handleSelectorClick: goBackTo,
      handlePrevStageSet: () => goBackTo(Math.max(stage - 1, 0)),
      handleBrandClick({ brand, id_carbrand: brandId }: CarBrand) {
        loadList(1, handleCarModelDataLoadAction({ brandId, ...filter }));
        selectAndGoToNextStage('브랜드 선택', brand, { brand, brandId });
      },
      handleModelClick({ name: model, id_carmodel: modelId }: CarModel) {
        loadList(2, handleCarYearDataLoadAction({ modelId, ...filter }));
        selectAndGoToNextStage('모델 선택', model, { ...selection, model, modelId });
      },
      handleYearClick(chosen: CarModelYear) {
        const { name: year, id_carmodel_year: yearId } = chosen;
        loadList(3, handleCarGradeDataLoadAction({ yearId, ...filter }));
        setModelYear(chosen);
        selectAndGoToNextStage('연식 선택', String(year ?? ''), { ...selection, year, yearId });
      },
    },
    /** Further props for `ElectricCarSelector`. */
    electricProps: {
      carStatusParam: carStatus,
      loadBrands,
      handleSelectorListSet: setChosenNames,
      handleCarDataSet: setSelection,
      handleElectricCarDisable: () => setElectric(false),
    },
  };
}

export type CarPicker = ReturnType<typeof useCarPicker>;

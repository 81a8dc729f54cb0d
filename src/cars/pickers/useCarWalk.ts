import { useEffect, useState } from 'react';

import {
  handleCarBrandDataLoadAction,
  handleCarGradeDataLoadAction,
  handleCarModelDataLoadAction,
  handleCarYearDataLoadAction,
} from '@/cars/carSlice';
import type { CarBrand, CarListQuery, CarModel, CarModelYear, CarSelection } from '@/cars/types';
import { ELECTRIC_CAR, ELECTRIC_FUEL_TYPE } from '@/core/constants';
import { useAppDispatch } from '@/core/store';

/** What analytics calls the tap at each level. */
export type WalkStep = '브랜드 선택' | '모델 선택' | '연식 선택' | '등급 선택';

type Position = {
  isElectric: boolean;
  /** The name chosen at each stage passed, so their number is the stage. */
  crumbs: string[];
  draft: CarSelection;
  modelYear?: CarModelYear;
};

const START: Position = { isElectric: false, crumbs: [], draft: {} };
const ELECTRIC: CarListQuery = { option: 'electric', fuelType: ELECTRIC_FUEL_TYPE };

/**
 * The way from a brand down to the grades of a model year. Each tap loads the next level. Going back loads
 * nothing, as the store still holds the lists above, unless it leaves the electric branch.
 */
export function useCarWalk(statusList: readonly number[], onStep: (step: WalkStep) => void) {
  const dispatch = useAppDispatch();
  const [position, setPosition] = useState(START);
  const { isElectric, crumbs, draft } = position;
  const carStatus = statusList.join(',');
  const filter = { carStatus, ...(isElectric && ELECTRIC) };

  useEffect(() => {
    dispatch(handleCarBrandDataLoadAction({ carStatus }));
  }, [dispatch, carStatus]);

  function advance(step: WalkStep, crumb: string, chosen: Partial<Position>): void {
    onStep(step);
    setPosition({ ...position, ...chosen, crumbs: [...crumbs, crumb] });
  }

  function returnTo(stage: number): void {
    if (isElectric && stage === 0) {
      dispatch(handleCarBrandDataLoadAction({ carStatus }));
      setPosition(START);
    } else setPosition({ ...position, crumbs: crumbs.slice(0, stage) });
  }

  return {
    ...position,
    returnTo,
    enterElectric() {
      dispatch(handleCarBrandDataLoadAction({ carStatus, ...ELECTRIC }));
      setPosition({ isElectric: true, crumbs: [ELECTRIC_CAR], draft: {} });
    },
    chooseBrand({ brand, id_carbrand: brandId }: CarBrand) {
      dispatch(handleCarModelDataLoadAction({ brandId, ...filter }));
      advance('브랜드 선택', brand, { draft: { brand, brandId } });
    },
    chooseModel({ name: model, id_carmodel: modelId }: CarModel) {
      dispatch(handleCarYearDataLoadAction({ modelId, ...filter }));
      advance('모델 선택', model, { draft: { ...draft, model, modelId } });
    },
    chooseYear(modelYear: CarModelYear) {
      const { name: year, id_carmodel_year: yearId } = modelYear;
      dispatch(handleCarGradeDataLoadAction({ yearId, ...filter }));
      advance('연식 선택', String(year), { draft: { ...draft, year, yearId }, modelYear });
    },
  };
}

export type CarWalk = ReturnType<typeof useCarWalk>;

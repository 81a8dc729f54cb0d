import { useState } from 'react';

import { handleElectricLocationListLoadAction } from '@/cars/locationSlice';
import { useAppDispatch, useAppSelector } from '@/core/state/store';
import { BottomPopup } from '@/ui/modals/BottomPopup';

import { ELECTRIC_HELP } from '../conditions/help/helpTexts';
import { useFilterHelp } from '../conditions/help/useFilterHelp';
import { getRegionLabel, RegionDropdown } from '../region/RegionDropdown';
import { RegionPickerSheet } from '../region/RegionPickerSheet';

/** The region whose subsidy the electric prices include. */
export function BrandRegionSelector() {
  const dispatch = useAppDispatch();
  const region = useAppSelector(({ selectionList }) => selectionList.brandSearchCityData);
  const hasRegions = useAppSelector(({ location }) => Boolean(location.electricLocationList?.length));
  const help = useFilterHelp(ELECTRIC_HELP.region);
  const [isPicking, setIsPicking] = useState(false);
  const close = () => setIsPicking(false);

  function openPicker(): void {
    if (!hasRegions) dispatch(handleElectricLocationListLoadAction());
    setIsPicking(true);
  }

  return (
    <>
      <RegionDropdown
        {...help.question}
        text="등록 기준지"
        textSize={20}
        dropdownName={getRegionLabel(region)}
        handleDropdownPress={openPicker}
      />
      <BottomPopup isShow={isPicking} handleClose={close}>
        <RegionPickerSheet target="BrandSearch" handleClose={close} />
      </BottomPopup>
      {help.sheet}
    </>
  );
}

import { useState } from 'react';

import { handleElectricLocationListLoadAction } from '@/cars/locationSlice';
import { useAppDispatch, useAppSelector } from '@/core/state/store';
import { BottomPopup } from '@/ui/modals/BottomPopup';

import { REGION_HELP } from '../conditions/help/helpTexts';
import { useFilterHelp } from '../conditions/help/useFilterHelp';
import { getRegionLabel, REGION_TITLE, RegionDropdown } from '../region/RegionDropdown';
import { RegionPickerSheet } from '../region/RegionPickerSheet';

/** The region whose subsidy the electric prices include. */
export function BrandRegionSelector() {
  const dispatch = useAppDispatch();
  const region = useAppSelector(({ selectionList }) => selectionList.brandSearchCityData);
  const hasRegions = useAppSelector(({ location }) => Boolean(location.electricLocationList?.length));
  const { heading, sheet } = useFilterHelp(REGION_TITLE, REGION_HELP);
  const [isPicking, setIsPicking] = useState(false);
  const close = () => setIsPicking(false);

  function openPicker(): void {
    if (!hasRegions) dispatch(handleElectricLocationListLoadAction());
    setIsPicking(true);
  }

  return (
    <>
      <RegionDropdown
        {...heading}
        textSize={20}
        dropdownName={getRegionLabel(region)}
        handleDropdownPress={openPicker}
      />
      <BottomPopup isShow={isPicking} handleClose={close}>
        <RegionPickerSheet target="BrandSearch" handleClose={close} />
      </BottomPopup>
      {sheet}
    </>
  );
}

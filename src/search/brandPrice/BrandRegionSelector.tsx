import { useState } from 'react';

import { handleElectricLocationListLoadAction } from '@/cars/locationSlice';
import { useAppDispatch, useAppSelector } from '@/core/state/store';
import { BottomPopup } from '@/ui/modals/BottomPopup';

import { REGION_HELP } from '../conditions/help/helpTexts';
import { useHeadingWithHelp } from '../conditions/help/useHeadingWithHelp';
import { getRegionLabel, REGION_TITLE, RegionDropdown } from '../region/RegionDropdown';
import { RegionPickerSheet } from '../region/RegionPickerSheet';

/** Lets the user select a region. The prices of electric cars include the subsidy of this region. */
export function BrandRegionSelector() {
  const dispatch = useAppDispatch();
  const region = useAppSelector(({ selectionList }) => selectionList.brandSearchCityData);
  const hasRegions = useAppSelector(({ location }) => Boolean(location.electricLocationList?.length));
  const { heading, sheet: helpSheet } = useHeadingWithHelp(REGION_TITLE, REGION_HELP);
  const [isPickerOpen, setIsPickerOpen] = useState(false);
  const closePicker = () => setIsPickerOpen(false);

  /** Opens the sheet with the regions, and loads the list of regions if the store does not have it yet. */
  function openPicker(): void {
    if (!hasRegions) dispatch(handleElectricLocationListLoadAction());
    setIsPickerOpen(true);
  }

  return (
    <>
      <RegionDropdown
        {...heading}
        textSize={20}
        dropdownName={getRegionLabel(region)}
        handleDropdownPress={openPicker}
      />
      <BottomPopup isShow={isPickerOpen} handleClose={closePicker}>
        <RegionPickerSheet target="BrandSearch" handleClose={closePicker} />
      </BottomPopup>
      {helpSheet}
    </>
  );
}

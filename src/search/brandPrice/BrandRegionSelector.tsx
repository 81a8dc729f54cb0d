import { useState } from 'react';

import { handleElectricLocationListLoadAction } from '@/cars/locationSlice';
import { useAppDispatch, useAppSelector } from '@/core/state/store';
import { BottomPopup } from '@/ui/modals/BottomPopup';
import { CenterModal } from '@/ui/modals/CenterModal';

import { getRegionLabel, RegionDropdown } from '../region/RegionDropdown';
import { RegionPickerSheet } from '../region/RegionPickerSheet';

/** The region whose subsidy the electric prices include. */
export function BrandRegionSelector() {
  const dispatch = useAppDispatch();
  const region = useAppSelector(({ selectionList }) => selectionList.brandSearchCityData);
  const hasRegions = useAppSelector(({ location }) => Boolean(location.electricLocationList?.length));
  const [shown, setShown] = useState<'picker' | 'help'>();
  const close = () => setShown(undefined);

  function openPicker(): void {
    if (!hasRegions) dispatch(handleElectricLocationListLoadAction());
    setShown('picker');
  }

  return (
    <>
      <RegionDropdown
        isQuestionMark
        text="등록 기준지"
        textSize={20}
        dropdownName={getRegionLabel(region)}
        handleDropdownPress={openPicker}
        handleQuestionPress={() => setShown('help')}
      />
      <BottomPopup isShow={shown === 'picker'} handleClose={close}>
        <RegionPickerSheet target="BrandSearch" handleClose={close} />
      </BottomPopup>
      <CenterModal isShow={shown === 'help'} handleClose={close}>
        <></>
      </CenterModal>
    </>
  );
}

import { CarSelectSheet } from '@/cars/pickers/CarSelectSheet';
import { CarTagSelectSheet } from '@/cars/pickers/CarTagSelectSheet';
import { ConsultingCarSelectSheet } from '@/cars/pickers/ConsultingCarSelectSheet';
import { VsCarSelectSheet } from '@/cars/pickers/VsCarSelectSheet';
import { CENTER_TYPE } from '@/core/config/constants';
import { BottomPopup } from '@/ui/modals/BottomPopup';
import { CenterModal } from '@/ui/modals/CenterModal';
import { DeleteConfirm } from '@/ui/modals/ModalBlocks';

import type { Overlay, WriteForm } from './useWriteForm';
import { CenterSelectSheet } from '../sheets/CenterSelectSheet';
import { ExteriorColorSheet, InteriorColorSheet } from '../sheets/colorSheets';
import { CarComparisonSwitchConfirm, CarTagSwitchConfirm, TopicChangeConfirm } from '../sheets/confirms';
import { ProductCategorySheet } from '../sheets/ProductCategorySheet';
import { StoragePermissionModal } from '../sheets/StoragePermissionModal';

export function WriteOverlays({ form, overlay, open, close, confirmTopicChange, dropCars }: WriteForm) {
  const frame = (name: Overlay) => ({ isShow: overlay === name, handleClose: close });
  const colors = { ...form, handlePress: form.handleInputValueChange, handleClose: close };

  /** iOS shows no modal while another is still leaving. The block is gone only if the user has confirmed. */
  function openTagsIfConfirmed(): void {
    if (!form.isCarComparisonShow) open('carTag');
  }

  return (
    <>
      <BottomPopup {...frame('car')}>
        <CarSelectSheet handleClose={close} />
      </BottomPopup>
      <BottomPopup {...frame('carTag')}>
        <CarTagSelectSheet handleClose={close} />
      </BottomPopup>
      <BottomPopup {...frame('consultingCar')}>
        <ConsultingCarSelectSheet tabFrom="community" handleClose={close} />
      </BottomPopup>
      <BottomPopup {...frame('carOne')}>
        <VsCarSelectSheet isCarOne tabFrom="community" />
      </BottomPopup>
      <BottomPopup {...frame('carTwo')}>
        <VsCarSelectSheet isCarTwo tabFrom="community" />
      </BottomPopup>
      <BottomPopup {...frame('productCategory')} isHeightAuto>
        <ProductCategorySheet handleClose={close} />
      </BottomPopup>
      <BottomPopup {...frame('showroom')}>
        <CenterSelectSheet type={CENTER_TYPE.showroom} handleClose={close} />
      </BottomPopup>
      <BottomPopup {...frame('serviceCenter')}>
        <CenterSelectSheet type={CENTER_TYPE.serviceCenter} handleClose={close} />
      </BottomPopup>
      <BottomPopup {...frame('exteriorColor')} isHeightAuto>
        <ExteriorColorSheet {...colors} />
      </BottomPopup>
      <BottomPopup {...frame('interiorColor')} isHeightAuto>
        <InteriorColorSheet {...colors} />
      </BottomPopup>

      <CenterModal {...frame('topicChange')}>
        <TopicChangeConfirm handleLeftPress={close} handleRightPress={confirmTopicChange} />
      </CenterModal>
      <CenterModal {...frame('switchToTags')} handleNextModalShow={openTagsIfConfirmed}>
        <CarTagSwitchConfirm handleLeftPress={close} handleRightPress={() => dropCars(false)} />
      </CenterModal>
      <CenterModal {...frame('switchToComparison')}>
        <CarComparisonSwitchConfirm handleLeftPress={close} handleRightPress={() => dropCars(true)} />
      </CenterModal>
      <CenterModal {...frame('deleteComparison')}>
        <DeleteConfirm handleLeftPress={close} handleRightPress={() => dropCars(false)} />
      </CenterModal>
      <StoragePermissionModal {...frame('storagePermission')} />
    </>
  );
}

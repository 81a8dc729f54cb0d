import { useEffect, useEffectEvent, type ComponentType } from 'react';

import { ConsultingCarSelectSheet } from '@/cars/pickers/ConsultingCarSelectSheet';
import { useAppDispatch } from '@/core/state/store';
import { isEmpty } from '@/core/utils';
import { handleInputValueChangeAction } from '@/posts/editorSlice';
import type { PostFormProps } from '@/posts/inputs/FormBottomSpace';
import { MODERATION_HINT } from '@/posts/inputs/TextAreaInput';
import { BottomPopup } from '@/ui/modals/BottomPopup';

import { LinksAndPhotos } from '../body/MixedBody';
import { ChoiceRow } from '../fields/ChoiceRow';
import { usePickerResult, useTextField } from '../fields/postFields';
import { ColorSelectRow } from '../fields/SelectBox';
import { TextAreaRow } from '../fields/textRows';
import { useSheet } from '../fields/useSheet';
import { loadCarColorsAction } from '../postWorkers';
import { getCarName, hasEntries } from '../rules/postInProgress';
import { ExteriorColorSheet, InteriorColorSheet } from '../sheets/colorSheets';

/** The form with which the user asks if a car is in stock in certain colours. */
export function ContentsStockForm({ lastInputRef }: PostFormProps) {
  const carSheet = useSheet();
  useLoadCarColors();
  return (
    <>
      <ChoiceRow
        title="차량"
        placeholder="차량을 선택해주세요."
        btnName="차량 선택"
        result="consultingCarData"
        getText={getCarName}
        renderPicker={(close) => <ConsultingCarSelectSheet handleClose={close} tabFrom="community" />}
        sheet={carSheet}
      />
      <ColorRow
        field="exteriorColor"
        title="외장"
        placeholder="외장색상을 선택해주세요."
        Picker={ExteriorColorSheet}
        openCarPicker={carSheet.open}
      />
      <ColorRow
        field="interiorColor"
        title="내장"
        placeholder="내장색상을 선택해주세요."
        Picker={InteriorColorSheet}
        openCarPicker={carSheet.open}
      />
      <TextAreaRow ref={lastInputRef} field="content" title="내용" placeholder={MODERATION_HINT} />
      <LinksAndPhotos />
    </>
  );
}

type ColorRowProps = {
  field: 'exteriorColor' | 'interiorColor';
  title: string;
  placeholder: string;
  Picker: ComponentType<{ handleClose: () => void }>;
  /** Opens the picker for the car. */
  openCarPicker: () => void;
};

/**
 * The row for the exterior or the interior colour. Each car has its own colours, so the user first has to choose a car.
 */
function ColorRow({ field, Picker, openCarPicker, ...row }: ColorRowProps) {
  const hasCar = hasEntries(usePickerResult('consultingCarData'));
  const { value } = useTextField(field);
  const { open, close, modalProps } = useSheet();
  return (
    <>
      <ColorSelectRow {...row} text={value} handlePress={hasCar ? open : openCarPicker} />
      <BottomPopup {...modalProps} isHeightAuto>
        <Picker handleClose={close} />
      </BottomPopup>
    </>
  );
}

/** Loads the colours of the chosen car. */
function useLoadCarColors(): void {
  const dispatch = useAppDispatch();
  const car = usePickerResult('consultingCarData');
  const { value: exteriorColor } = useTextField('exteriorColor');
  const { value: interiorColor } = useTextField('interiorColor');

  const loadColors = useEffectEvent(() => {
    if (car.gradeId) dispatch(loadCarColorsAction(car.gradeId));
    // If a colour is missing in the store, store an empty text.
    for (const [target, color] of Object.entries({ exteriorColor, interiorColor })) {
      if (isEmpty(color)) dispatch(handleInputValueChangeAction({ target, value: '' }));
    }
  });
  useEffect(() => loadColors(), [car, exteriorColor, interiorColor]);
}

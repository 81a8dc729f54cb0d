import { useEffect, useEffectEvent } from 'react';

import { isEmpty } from '@/core/utils';
import { MODERATION_HINT, TextAreaInput } from '@/posts/inputs/TextAreaInput';

import { bind } from './formRows';
import { Attachments } from '../body/MixedBody';
import { ColorSelectRow, SelectBox } from '../fields/SelectBox';
import { getCarName } from '../rules/postInProgress';
import type { FormProps } from '../screen/useWriteForm';

/** Asks the service whether a car is in stock in two colours. */
export function ContentsStockForm(form: FormProps) {
  const { consultingCarData: car, inputData } = form;
  const { exteriorColor, interiorColor } = inputData;

  const followChoices = useEffectEvent(() => {
    if (car.gradeId) form.handleCarColorDataLoad(car.gradeId);
    for (const target of ['exteriorColor', 'interiorColor'] as const) {
      if (isEmpty(inputData[target])) form.handleInputValueChange({ target, value: '' });
    }
  });
  useEffect(() => followChoices(), [car, exteriorColor, interiorColor]);

  return (
    <>
      <SelectBox
        title="차량"
        text={getCarName(car)}
        placeholder="차량을 선택해주세요."
        btnName="차량 선택"
        handleClick={form.handleConsultingCarClick}
        handleRemove={() => form.handleSelectionDataReset('consultingCarData')}
      />
      <ColorSelectRow
        title="외장"
        text={exteriorColor}
        placeholder="외장색상을 선택해주세요."
        handlePress={form.handleExteriorColorPress}
      />
      <ColorSelectRow
        title="내장"
        text={interiorColor}
        placeholder="내장색상을 선택해주세요."
        handlePress={form.handleInteriorColorPress}
      />
      <TextAreaInput title="내용" placeholder={MODERATION_HINT} {...bind(form, 'content')} />
      <Attachments {...form} />
    </>
  );
}

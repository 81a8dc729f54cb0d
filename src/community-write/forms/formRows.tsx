import type { TextField } from '@/posts/editorState';

import { SelectBox } from '../fields/SelectBox';
import { getCarName } from '../rules/postInProgress';
import type { FormProps } from '../screen/useWriteForm';

/** The props that tie an input to one field of the post. */
export const bind = ({ inputData, handleInputValueChange }: FormProps, target: TextField) => ({
  target,
  value: inputData[target],
  handleChange: handleInputValueChange,
});

export const CarRow = ({ form, placeholder }: { form: FormProps; placeholder: string }) => (
  <SelectBox
    title="차량"
    text={getCarName(form.carData)}
    placeholder={placeholder}
    btnName="차량 선택"
    handleClick={form.handleCarClick}
    handleRemove={() => form.handleSelectionDataReset('carData')}
  />
);

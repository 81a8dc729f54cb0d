import { CarSelectSheet } from '@/cars/pickers/CarSelectSheet';

import { ChoiceRow } from './ChoiceRow';
import { getCarName } from '../rules/postInProgress';

/** The row in which the user chooses the car that the post is about. */
export const CarChoiceRow = ({ placeholder }: { placeholder: string }) => (
  <ChoiceRow
    title="차량"
    placeholder={placeholder}
    btnName="차량 선택"
    result="carData"
    getText={getCarName}
    renderPicker={(close) => <CarSelectSheet handleClose={close} />}
  />
);

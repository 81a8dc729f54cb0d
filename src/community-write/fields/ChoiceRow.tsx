import type { ComponentProps, ReactElement } from 'react';

import { handleSelectionDataResetAction } from '@/cars/selectionListSlice';
import { useAppDispatch } from '@/core/state/store';
import { BottomPopup } from '@/ui/modals/BottomPopup';

import { usePickerResult, type PickerResults } from './postFields';
import { SelectBox } from './SelectBox';
import { useSheet, type Sheet } from './useSheet';

type Props<Name extends keyof PickerResults> = Omit<
  ComponentProps<typeof SelectBox>,
  'text' | 'handleClick' | 'handleRemove'
> & {
  /** The field of the slice `selectionList` in which the picker stores the choice. */
  result: Name;
  /** Returns the text that the row shows for the choice. */
  getText: (choice: PickerResults[Name]) => string | undefined;
  renderPicker: (close: () => void) => ReactElement;
  isHeightAuto?: boolean;
  /** Only needed if other rows can open the sheet of this row, too. */
  sheet?: Sheet;
};

/** A row of a form that shows what the user has chosen. Its button opens a sheet with a picker. */
export function ChoiceRow<Name extends keyof PickerResults>({
  result,
  getText,
  renderPicker,
  isHeightAuto,
  sheet,
  ...row
}: Props<Name>) {
  const dispatch = useAppDispatch();
  const choice = usePickerResult(result);
  const ownSheet = useSheet();
  const { open, close, modalProps } = sheet ?? ownSheet;
  return (
    <>
      <SelectBox
        {...row}
        text={getText(choice)}
        handleClick={open}
        handleRemove={() => dispatch(handleSelectionDataResetAction(result))}
      />
      <BottomPopup {...modalProps} isHeightAuto={isHeightAuto}>
        {renderPicker(close)}
      </BottomPopup>
    </>
  );
}

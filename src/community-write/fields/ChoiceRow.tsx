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
  /** Where the picker writes the choice. */
  result: Name;
  describe: (choice: PickerResults[Name]) => string | undefined;
  renderPicker: (close: () => void) => ReactElement;
  isHeightAuto?: boolean;
  /** For a sheet that another row opens too. */
  sheet?: Sheet;
};

/** A row with the sheet in which its value is chosen. */
export function ChoiceRow<Name extends keyof PickerResults>({
  result,
  describe,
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
        text={describe(choice)}
        handleClick={open}
        handleRemove={() => dispatch(handleSelectionDataResetAction(result))}
      />
      <BottomPopup {...modalProps} isHeightAuto={isHeightAuto}>
        {renderPicker(close)}
      </BottomPopup>
    </>
  );
}

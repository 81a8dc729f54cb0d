import type { ComponentProps, ReactElement } from 'react';

import { handleSelectionDataResetAction } from '@/cars/selectionListSlice';
import { useAppDispatch } from '@/core/state/store';
import { BottomPopup } from '@/ui/modals/BottomPopup';

import { usePicked, type Picked } from './postFields';
import { SelectBox } from './SelectBox';
import { useSheet, type Sheet } from './useSheet';

type Props<Name extends keyof Picked> = Omit<
  ComponentProps<typeof SelectBox>,
  'text' | 'handleClick' | 'handleRemove'
> & {
  /** Where the picker writes the choice. */
  result: Name;
  describe: (choice: Picked[Name]) => string | undefined;
  renderPicker: (close: () => void) => ReactElement;
  isHeightAuto?: boolean;
  /** For a sheet that another row opens too. */
  sheet?: Sheet;
};

/** A row with the sheet in which its value is chosen. */
export function ChoiceRow<Name extends keyof Picked>({
  result,
  describe,
  renderPicker,
  isHeightAuto,
  sheet,
  ...row
}: Props<Name>) {
  const dispatch = useAppDispatch();
  const choice = usePicked(result);
  const ownSheet = useSheet();
  const { open, close, frame } = sheet ?? ownSheet;
  return (
    <>
      <SelectBox
        {...row}
        text={describe(choice)}
        handleClick={open}
        handleRemove={() => dispatch(handleSelectionDataResetAction(result))}
      />
      <BottomPopup {...frame} isHeightAuto={isHeightAuto}>
        {renderPicker(close)}
      </BottomPopup>
    </>
  );
}

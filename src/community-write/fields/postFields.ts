import { noSelections, type SelectionListState } from '@/cars/selectionListSlice';
import { useAppDispatch, useAppSelector } from '@/core/state/store';
import { handleInputValueChangeAction, handleStarPointChangeAction } from '@/posts/editorSlice';
import type { StarField, PostTextField } from '@/posts/editorState';
import type { FieldProps } from '@/posts/inputs/useFieldText';

// Each of these ties one input to its own field of the post, so that no form has to hand it on.

export function useTextField(target: PostTextField): FieldProps {
  const dispatch = useAppDispatch();
  const value = useAppSelector(({ community }) => community.inputData[target]);
  return { target, value, handleChange: (change) => dispatch(handleInputValueChangeAction(change)) };
}

export function useStarRating(target: StarField): [stars: number, rate: (stars: number) => void] {
  const dispatch = useAppDispatch();
  const stars = useAppSelector(({ community }) => community.starPointData[target]);
  return [stars, (value) => dispatch(handleStarPointChangeAction({ target, value }))];
}

export type PickerResults = Required<SelectionListState>;

/** What a picker wrote. A restored draft may lack it. */
export const usePickerResult = <Name extends keyof PickerResults>(name: Name) =>
  useAppSelector(({ selectionList }) => selectionList[name] ?? noSelections[name]) as PickerResults[Name];

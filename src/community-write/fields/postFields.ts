import { noSelections, type SelectionListState } from '@/cars/selectionListSlice';
import { useAppDispatch, useAppSelector } from '@/core/state/store';
import { handleInputValueChangeAction, handleStarPointChangeAction } from '@/posts/editorSlice';
import type { StarField, PostTextField } from '@/posts/editorState';
import type { FieldProps } from '@/posts/inputs/useFieldText';

/** Returns the props with which a text input shows and changes a field of the post in the store. */
export function useTextField(target: PostTextField): FieldProps {
  const dispatch = useAppDispatch();
  const value = useAppSelector(({ community }) => community.inputData[target]);
  return { target, value, handleChange: (change) => dispatch(handleInputValueChangeAction(change)) };
}

/** Returns how many stars the user has given in one input of the post, and a function that stores a new rating. */
export function useStarRating(target: StarField): [stars: number, setStars: (stars: number) => void] {
  const dispatch = useAppDispatch();
  const stars = useAppSelector(({ community }) => community.starPointData[target]);
  return [stars, (value) => dispatch(handleStarPointChangeAction({ target, value }))];
}

export type PickerResults = Required<SelectionListState>;

/** Returns what the user has chosen in a picker. The result is an empty object if nothing is chosen. */
export const usePickerResult = <Name extends keyof PickerResults>(name: Name) =>
  useAppSelector(({ selectionList }) => selectionList[name] ?? noSelections[name]) as PickerResults[Name];

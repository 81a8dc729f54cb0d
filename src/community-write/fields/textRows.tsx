import type { ComponentProps } from 'react';

import type { PostTextField } from '@/posts/editorState';
import { TextAreaInput } from '@/posts/inputs/TextAreaInput';
import { TitleInput } from '@/posts/inputs/TitleInput';
import type { FieldProps } from '@/posts/inputs/useFieldText';

import { useTextField } from './postFields';

/** The props of a text input, with the name of the post's field instead of the text itself. */
type Row<Input extends typeof TitleInput | typeof TextAreaInput> = { field: PostTextField } & Omit<
  ComponentProps<Input>,
  keyof FieldProps
>;

export const TitleRow = ({ field, ...row }: Row<typeof TitleInput>) => (
  <TitleInput {...row} {...useTextField(field)} />
);

export const TextAreaRow = ({ field, ...row }: Row<typeof TextAreaInput>) => (
  <TextAreaInput {...row} {...useTextField(field)} />
);

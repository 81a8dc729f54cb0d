import type { ComponentProps } from 'react';

import type { PostTextField } from '@/posts/editorState';
import { TextAreaInput } from '@/posts/inputs/TextAreaInput';
import { TitleInput } from '@/posts/inputs/TitleInput';
import type { FieldProps } from '@/posts/inputs/useFieldText';

import { useTextField } from './postFields';

/** The props of a text input. Instead of a value, the caller passes the name of the field that contains the text. */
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

/*
 * Draws a titled field whose text lives in `useFieldText`: a key changes the shown text at once,
 * and `handleChange` receives it after a pause in typing.
 */
import { StyleSheet } from 'react-native';

import { Colors } from '@/core/theme';
import { useIsNarrow } from '@/ui/layout/useIsNarrow';
import { Typography } from '@/ui/text/Typography';

import { BareInput } from './BareInput';
import { FieldRow } from './FieldRow';
import { useFieldText, type FieldProps } from './useFieldText';

/**
 * `isNumberPad` selects a keyboard and doesn't filter the text, so pasted letters still arrive in
 * `handleChange`.
 */
type Props = FieldProps & { title: string; placeholder?: string; maxLength?: number; isNumberPad?: boolean };

/** A labelled input for one line of text. */
export function TitleInput({ title, placeholder, maxLength = 100, isNumberPad = false, ...field }: Props) {
  // With 'nonEmpty', a `value` that other code changes from "a" to "b" is shown, but a change to
  // "" leaves "a" in the input.
  const [text, setText] = useFieldText(field, 'nonEmpty');
  const isNarrow = useIsNarrow();
  return (
    <FieldRow title={title}>
      {/* If the user has enlarged the page, the input is too narrow for the placeholder. */}
      {isNarrow && !!placeholder && (
        <Typography.L12 color={Colors.base.grey600}>{placeholder}</Typography.L12>
      )}
      <BareInput
        accessibilityLabel={title}
        keyboardType={isNumberPad ? 'number-pad' : 'default'}
        maxLength={maxLength}
        placeholder={isNarrow ? '' : placeholder}
        style={styles.input}
        value={text}
        onChangeText={setText}
      />
    </FieldRow>
  );
}

const styles = StyleSheet.create({ input: { height: '100%' } });

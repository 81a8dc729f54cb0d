import { useImperativeHandle, useRef, type Ref } from 'react';
import { Pressable, StyleSheet, type TextInputInstance } from 'react-native';

import { focusEndOfText, GrowingInput, openKeyboard } from './BareInput';
import { FieldRow } from './FieldRow';
import type { LastInputHandle } from './FormBottomSpace';
import { useFieldText, type FieldProps } from './useFieldText';

export const MAX_TEXT_LENGTH = 65535;

export const MODERATION_HINT =
  '개인정보, 비속어, 정치 관련 내용을 담은 게시물은 관리자에 의해 숨김처리 또는 삭제될 수 있습니다.';

type Props = FieldProps & {
  title: string;
  placeholder?: string;
  maxLength?: number;
  /** Pass the form's `lastInputRef` here if this is its last input: see `FormBottomSpace`. */
  ref?: Ref<LastInputHandle>;
};

/** A labelled input for a long text. It grows with its text, and a tap anywhere on its row focuses it. */
export function TextAreaInput({ title, placeholder, maxLength = MAX_TEXT_LENGTH, ref, ...field }: Props) {
  const [text, setText] = useFieldText(field, 'none');
  const input = useRef<TextInputInstance>(null);
  useImperativeHandle(ref, () => ({
    focusAtEnd: () => input.current && focusEndOfText(input.current, text),
  }));
  return (
    <Pressable accessible={false} tabIndex={-1} onPress={() => input.current && openKeyboard(input.current)}>
      <FieldRow title={title} isMultiline>
        <GrowingInput
          ref={input}
          accessibilityLabel={title}
          maxLength={maxLength}
          placeholder={placeholder}
          style={styles.input}
          value={text}
          onChangeText={setText}
        />
      </FieldRow>
    </Pressable>
  );
}

const styles = StyleSheet.create({ input: { minHeight: 48, fontSize: 14, lineHeight: 24 } });

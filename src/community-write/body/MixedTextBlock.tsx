import { useEffect, useEffectEvent, useImperativeHandle, useRef, useState, type Ref } from 'react';
import { Pressable, StyleSheet, type TextInputInstance } from 'react-native';

import { isWeb } from '@/core/config/platformFlags';
import { useAppDispatch } from '@/core/state/store';
import {
  handleInputValueChangeAction,
  handleMixedContentCursorSetAction,
  getTextBlockTarget,
  type InputChange,
} from '@/posts/editorSlice';
import { focusEndOfText, GrowingInput, openKeyboard } from '@/posts/inputs/BareInput';
import { FieldRow } from '@/posts/inputs/FieldRow';
import type { LastInputHandle } from '@/posts/inputs/FormBottomSpace';
import { MAX_TEXT_LENGTH, MODERATION_HINT } from '@/posts/inputs/TextAreaInput';
import { useFieldText } from '@/posts/inputs/useFieldText';

const LABEL = '내용';

type Props = {
  /** The block's slot. Only the first block shows the label and the hint. */
  idx: number;
  value: string;
  isBottom: boolean;
  ref?: Ref<LastInputHandle>;
};

const asTextArea = (input: TextInputInstance) => input as unknown as HTMLTextAreaElement;

/** One text of a post's body. It tells where its cursor is, since photos and links go in there. */
export function MixedTextBlock({ idx, value, isBottom, ref }: Props) {
  const dispatch = useAppDispatch();
  const field = {
    target: getTextBlockTarget(idx),
    value,
    handleChange: (change: InputChange) => dispatch(handleInputValueChangeAction(change)),
  };
  const [text, setText] = useFieldText(field, 'all');
  const [isOpen, setIsOpen] = useState(false);
  const input = useRef<TextInputInstance>(null);
  const cursor = useRef({ isFocused: false, start: 0 });
  const isTop = idx === 0;

  // Straight from the event, not after a render: the toolbar may ask for the cursor within the same press.
  function report(): void {
    const { isFocused, start } = cursor.current;
    const selectionPos = isFocused ? start : 0;
    dispatch(handleMixedContentCursorSetAction({ target: idx, value: isFocused, selectionPos }));
  }

  function moveCursor(change: Partial<typeof cursor.current>): void {
    const before = cursor.current;
    cursor.current = { ...before, ...change };
    const { isFocused, start } = cursor.current;
    setIsOpen(isFocused);
    if (isFocused !== before.isFocused || (isFocused && start !== before.start)) report();
  }

  function blur(): void {
    // Browsers tell of no new selection after text that came without keys: dictated, pasted or suggested.
    if (isWeb && input.current) moveCursor({ start: asTextArea(input.current).selectionStart });
    moveCursor({ isFocused: false });
  }

  const appear = useEffectEvent(() => {
    report();
    if (!isWeb || !input.current) return;
    // A browser puts the cursor before a text that it has been given, a phone behind it.
    asTextArea(input.current).setSelectionRange(text.length, text.length);
    moveCursor({ start: text.length });
  });
  useEffect(() => appear(), []);

  useImperativeHandle(ref, () => ({
    focusAtEnd: () => (input.current ? focusEndOfText(input.current, text) : setIsOpen(true)),
  }));

  if (!isTop && !isOpen && text === '') {
    return (
      <Pressable
        accessibilityRole="button"
        accessibilityLabel="내용 입력"
        style={isBottom ? styles.lastGap : styles.gap}
        onPress={() => setIsOpen(true)}
      />
    );
  }

  const textField = (
    <GrowingInput
      ref={input}
      accessibilityLabel={LABEL}
      autoFocus
      maxLength={MAX_TEXT_LENGTH}
      placeholder={isTop ? MODERATION_HINT : undefined}
      style={isTop ? styles.topInput : styles.input}
      value={text}
      onChangeText={setText}
      onFocus={() => moveCursor({ isFocused: true })}
      onBlur={blur}
      onSelectionChange={({ nativeEvent }) => moveCursor({ start: nativeEvent.selection.start })}
    />
  );
  return (
    <Pressable
      accessible={false}
      tabIndex={-1}
      style={[!isTop && styles.block, isBottom && styles.last]}
      onPress={() => input.current && openKeyboard(input.current)}
    >
      {isTop ? (
        <FieldRow title={LABEL} isMultiline>
          {textField}
        </FieldRow>
      ) : (
        textField
      )}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  gap: { height: 24 },
  lastGap: { height: 120 },
  block: { flexDirection: 'row', alignItems: 'flex-start', paddingHorizontal: 20, paddingVertical: 12 },
  last: { minHeight: 120 },
  topInput: { minHeight: 36, lineHeight: 24 },
  input: { minHeight: 15, lineHeight: 24 },
});

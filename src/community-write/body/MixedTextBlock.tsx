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
  /** The index of the block in `mixedContent`. Only the first block shows the label and the placeholder. */
  idx: number;
  value: string;
  /** True for the last block of the body. */
  isBottom: boolean;
  ref?: Ref<LastInputHandle>;
};

/** In a browser, React Native renders this input as a `<textarea>`. */
const asTextArea = (input: TextInputInstance) => input as unknown as HTMLTextAreaElement;

/** A text input in the body of a post, between links and photos. */
export function MixedTextBlock({ idx, value, isBottom, ref }: Props) {
  const dispatch = useAppDispatch();
  const field = {
    target: getTextBlockTarget(idx),
    value,
    handleChange: (change: InputChange) => dispatch(handleInputValueChangeAction(change)),
  };
  const [text, setText] = useFieldText(field, 'all');
  /**
   * True if the input is visible although it is empty. Below a link or photo, an empty text is a gap until a tap on it.
   */
  const [isOpen, setIsOpen] = useState(false);
  const input = useRef<TextInputInstance>(null);
  const cursor = useRef({ isFocused: false, start: 0 });
  const isTop = idx === 0;

  /** Stores the position of the cursor. The toolbar inserts the next link or photo there. */
  function storeCursorPosition(): void {
    const { isFocused, start } = cursor.current;
    const selectionPos = isFocused ? start : 0;
    // In this action, `target` is the index of the text block, and `value` says if the block has the focus.
    dispatch(handleMixedContentCursorSetAction({ target: idx, value: isFocused, selectionPos }));
  }

  /** Runs when the text gets or loses the focus, and when the cursor moves. */
  function updateCursor(change: Partial<typeof cursor.current>): void {
    const previous = cursor.current;
    cursor.current = { ...previous, ...change };
    const { isFocused, start } = cursor.current;
    setIsOpen(isFocused);
    const hasFocusChanged = isFocused !== previous.isFocused;
    const hasMoved = isFocused && start !== previous.start;
    // Store the cursor now, not in an effect: if the user taps the toolbar, it reads the cursor before the next render.
    if (hasFocusChanged || hasMoved) storeCursorPosition();
  }

  function handleBlur(): void {
    // Browsers send no event if a dictated or pasted text moves the cursor. So read the cursor's position here.
    if (isWeb && input.current) updateCursor({ start: asTextArea(input.current).selectionStart });
    updateCursor({ isFocused: false });
  }

  const initializeCursor = useEffectEvent(() => {
    storeCursorPosition();
    if (!isWeb || !input.current) return;
    // Browsers put the cursor before the initial text. Move it to the end, as on phones.
    asTextArea(input.current).setSelectionRange(text.length, text.length);
    updateCursor({ start: text.length });
  });
  useEffect(() => initializeCursor(), []);

  useImperativeHandle(ref, () => ({
    focusAtEnd: () => {
      if (input.current) focusEndOfText(input.current, text);
      else setIsOpen(true);
    },
  }));

  const isGap = !isTop && !isOpen && text === '';
  if (isGap) {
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
      onFocus={() => updateCursor({ isFocused: true })}
      onBlur={handleBlur}
      onSelectionChange={({ nativeEvent }) => updateCursor({ start: nativeEvent.selection.start })}
    />
  );
  return (
    <Pressable
      accessible={false}
      tabIndex={-1}
      style={[!isTop && styles.block, isBottom && styles.last]}
      onPress={() => {
        if (input.current) openKeyboard(input.current);
      }}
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

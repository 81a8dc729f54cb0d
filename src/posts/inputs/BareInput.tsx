import { useEffect, useImperativeHandle, useLayoutEffect, useRef, type Ref } from 'react';
import { Keyboard, StyleSheet, TextInput, type TextInputInstance, type TextInputProps } from 'react-native';

import { isWeb } from '@/core/config/platformFlags';
import { Colors, FontFamily } from '@/core/theme';

type Props = TextInputProps & { ref?: Ref<TextInputInstance> };

/** A text input without a border and a label. */
export const BareInput = ({ style, ...rest }: Props) => (
  <TextInput
    allowFontScaling={false}
    autoCapitalize="none"
    placeholderTextColor={Colors.base.grey400}
    selectionColor={Colors.primary.red_kavrin}
    {...rest}
    style={[styles.input, rest.multiline && styles.multiline, style]}
  />
);

/**
 * A text input that grows with its text. Phones do this by themselves, but in a browser `fitHeightToText` has to set
 * the height.
 */
export function GrowingInput({ ref, style, ...rest }: Props) {
  const input = useRef<TextInputInstance>(null);
  useImperativeHandle(ref, () => input.current!);

  useLayoutEffect(() => {
    if (isWeb) fitHeightToText(input.current as unknown as HTMLElement);
  }, [rest.value]);

  useEffect(() => {
    if (!isWeb) return undefined;
    // When the app's font has loaded, the text may need more or fewer lines than before.
    const refit = () => fitHeightToText(input.current as unknown as HTMLElement | null);
    document.fonts.addEventListener('loadingdone', refit);
    return () => document.fonts.removeEventListener('loadingdone', refit);
  }, []);

  return (
    <BareInput
      {...rest}
      ref={input}
      multiline
      scrollEnabled={false}
      style={[isWeb && styles.unscrolled, style]}
      onLayout={isWeb ? () => fitHeightToText(input.current as unknown as HTMLElement | null) : undefined}
    />
  );
}

/** Focuses the input and opens the keyboard. */
export function openKeyboard(input: TextInputInstance): void {
  // On Android, the back key closes the keyboard, but the input stays focused. `focus` alone would then do nothing.
  if (!isWeb && !Keyboard.isVisible()) input.blur();
  input.focus();
}

/** Opens the keyboard with the cursor at the end of the text. */
export function focusEndOfText(input: TextInputInstance, text: string): void {
  openKeyboard(input);
  const end = text.length;
  if (isWeb) (input as unknown as HTMLTextAreaElement).setSelectionRange(end, end);
  else input.setSelection(end, end);
}

/** In a browser, makes the input as high as its text. */
function fitHeightToText(input: HTMLElement | null): void {
  // Without an `offsetParent`, the input is hidden, because another screen covers it. It can't be measured then.
  if (!input?.offsetParent) return;
  const { style } = input;
  // To measure the text, the input must have no height for a moment. A margin of the same size fills the space
  // meanwhile, so that the page doesn't become shorter and scroll.
  style.marginBottom = `${input.offsetHeight}px`;
  style.height = '0';
  style.height = `${input.scrollHeight}px`;
  style.marginBottom = '';
}

const styles = StyleSheet.create({
  input: {
    flex: 1,
    minWidth: 0,
    padding: 0,
    fontFamily: FontFamily.regular,
    fontSize: 15,
    color: Colors.base.black,
    outlineStyle: 'solid',
    outlineWidth: 0,
  },
  multiline: { textAlignVertical: 'top' },
  unscrolled: { overflow: 'hidden' },
});

import { useEffect, useImperativeHandle, useLayoutEffect, useRef, type Ref } from 'react';
import { Keyboard, StyleSheet, TextInput, type TextInputInstance, type TextInputProps } from 'react-native';

import { isWeb } from '@/core/config/platformFlags';
import { Colors, FontFamily } from '@/core/theme';

type Props = TextInputProps & { ref?: Ref<TextInputInstance> };

/** A text field without a frame of its own. */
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

/** Phones let a field grow with its text by themselves. A browser has to be told the height. */
export function GrowingInput({ ref, style, ...rest }: Props) {
  const input = useRef<TextInputInstance>(null);
  useImperativeHandle(ref, () => input.current!);

  useLayoutEffect(() => {
    if (isWeb) fitHeight(input.current as unknown as HTMLElement);
  }, [rest.value]);

  useEffect(() => {
    if (!isWeb) return undefined;
    // Lines break elsewhere once the app's font has arrived.
    const refit = () => fitHeight(input.current as unknown as HTMLElement | null);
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
      onLayout={isWeb ? () => fitHeight(input.current as unknown as HTMLElement | null) : undefined}
    />
  );
}

/** Android's back key closes the keyboard, and leaves the focus: a field that has it would ignore a second one. */
export function openKeyboard(input: TextInputInstance): void {
  if (!isWeb && !Keyboard.isVisible()) input.blur();
  input.focus();
}

/** Puts the cursor behind the text. */
export function focusEndOfText(input: TextInputInstance, text: string): void {
  openKeyboard(input);
  const end = text.length;
  if (isWeb) (input as unknown as HTMLTextAreaElement).setSelectionRange(end, end);
  else input.setSelection(end, end);
}

function fitHeight(field: HTMLElement | null): void {
  // A screen that lies under another one has no sizes.
  if (!field?.offsetParent) return;
  const { style } = field;
  // The margin holds the field's place while it is measured: a page that got shorter would jump.
  style.marginBottom = `${field.offsetHeight}px`;
  style.height = '0';
  style.height = `${field.scrollHeight}px`;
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

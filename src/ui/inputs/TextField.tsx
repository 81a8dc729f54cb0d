import { useEffect, useId, useState, type ReactNode, type RefObject } from 'react';
import {
  Keyboard,
  Pressable,
  StyleSheet,
  TextInput,
  View,
  type DimensionValue,
  type TextInputInstance,
  type TextInputProps,
  type ViewProps,
} from 'react-native';

import { isWeb } from '@/core/config/platformFlags';
import { Colors, FontFamily } from '@/core/theme';
import { hitSlop5 } from '@/ui/buttons/hitSlop';
import { Icon } from '@/ui/icons/Icon';
import { useIsNarrow } from '@/ui/layout/useIsNarrow';
import { announce } from '@/ui/overlays/announce';
import { Typography } from '@/ui/text/Typography';

import { cleanEmail, cleanPassword, type TextCleaner } from './cleanText';
import { useFrozenDuringPress } from './useFrozenDuringPress';
import { writeCleanedText } from './writeCleanedText';

/** The text of the line under the box. True shows only its mark, false no line at all. */
export type Message = string | boolean;

export type TextFieldProps = Pick<
  TextInputProps,
  | 'onBlur'
  | 'maxLength'
  | 'editable'
  | 'secureTextEntry'
  | 'keyboardType'
  | 'autoCapitalize'
  | 'autoComplete'
  | 'returnKeyType'
  | 'submitBehavior'
  | 'onSubmitEditing'
> & {
  value?: string;
  onChangeText?: (text: string) => void;
  /** In place of `maxLength`, for a field that holds only a number, a code or the like. */
  clean?: TextCleaner;
  /** Null for a box without one. */
  label?: string | null;
  guideLabel?: string;
  placeholder?: string;
  height?: DimensionValue;
  isShowClearBtn?: boolean;
  type?: string;
  error?: Message;
  success?: Message;
  /** A box with a reference takes the focus when it appears. */
  inputRef?: RefObject<TextInputInstance | null>;
  /** In place of `inputRef`, for a box that gets the focus later. */
  ref?: RefObject<TextInputInstance | null>;
};

type Props = TextFieldProps &
  Pick<TextInputProps, 'autoFocus' | 'multiline' | 'style'> & {
    /** Turns the box red, as an error does. */
    isWrong?: boolean;
    labelIndent?: number;
    guide?: ReactNode;
    /** Renders what stands at the right end of the box, with the clear button while there is one. */
    renderEnd: (hasClearButton: boolean) => ReactNode;
  };

const asTyped: TextCleaner = (text) => text;

/** What the text inputs of all forms have in common: label, box, end of the box, messages. */
export function TextField({
  value = '',
  onChangeText,
  onBlur,
  secureTextEntry = false,
  label = 'Label',
  guideLabel,
  guide,
  placeholder = 'Placeholder',
  height = 42,
  editable = true,
  isShowClearBtn = true,
  keyboardType = 'default',
  clean = (secureTextEntry && cleanPassword) || (keyboardType === 'email-address' && cleanEmail) || asTyped,
  autoCapitalize = 'none',
  type = 'text',
  error = false,
  success = false,
  inputRef,
  ref = inputRef,
  isWrong = !!error,
  labelIndent,
  renderEnd,
  style,
  ...rest
}: Props) {
  const [isFocused, setIsFocused] = useState(false);
  const errorLine = useFrozenDuringPress(error);
  const errorId = useId();
  const isNarrow = useIsNarrow();
  const borderColor = isFocused ? Colors.base.grey500 : Colors.base.grey250;

  useEffect(() => {
    inputRef?.current?.focus();
  }, [inputRef]);

  /** Without a call the former text comes back. */
  function changeText(text: string): void {
    const whole = clean(text);
    // A whole number or code that is pasted behind another takes its place.
    const added = whole === value && text.startsWith(value) ? clean(text.slice(value.length)) : undefined;
    const taken = added && added.length >= value.length ? added : whole;
    if (taken || !text) onChangeText?.(taken ?? '');
  }

  return (
    <View>
      <View style={styles.labels}>
        {!!label && <Typography.L12 style={{ marginLeft: labelIndent }}>{` ${label} `}</Typography.L12>}
        {!!guideLabel && <Typography.L10 color={Colors.base.grey600}>{guideLabel}</Typography.L10>}
        {guide}
        {/* On an enlarged page the box would cut it off. */}
        {isNarrow && !!placeholder && (
          <Typography.L12 color={Colors.base.grey600} style={styles.hint}>
            {placeholder}
          </Typography.L12>
        )}
      </View>
      <View>
        <TextInput
          {...rest}
          {...{ type }}
          ref={ref}
          value={value}
          placeholder={isNarrow ? '' : placeholder}
          editable={editable}
          // On phones a locked box would swallow the tap, and the typing in another one would never end.
          onPress={editable ? undefined : Keyboard.dismiss}
          keyboardType={keyboardType}
          secureTextEntry={secureTextEntry}
          onChange={isWeb ? (event) => writeCleanedText(event, value, clean) : undefined}
          onChangeText={changeText}
          autoCapitalize={autoCapitalize}
          allowFontScaling={false}
          accessibilityLabel={label || placeholder}
          aria-invalid={isWrong}
          // Browsers read the first, phones the second.
          aria-describedby={errorLine ? errorId : undefined}
          accessibilityHint={typeof errorLine === 'string' ? errorLine : undefined}
          placeholderTextColor={Colors.base.grey400}
          selectionColor={Colors.primary.red_kavrin}
          onFocus={() => setIsFocused(true)}
          onBlur={(event) => {
            setIsFocused(false);
            onBlur?.(event);
          }}
          style={[
            styles.box,
            { height, borderColor: isWrong ? Colors.primary.red_kavrin : borderColor },
            !editable && styles.readOnly,
            rest.multiline && styles.multiline,
            style,
          ]}
        />
        {renderEnd(isShowClearBtn && isFocused && value !== '')}
      </View>
      {!!errorLine && <MessageLine id={errorId} kind="error" message={errorLine} />}
      {!!success && <MessageLine kind="success" message={success} />}
    </View>
  );
}

/**
 * For controls that are there only while a box has the focus. A mouse press would take the focus away,
 * and the control with it, before the click is complete.
 */
export const keepFocus = isWeb
  ? ({ onMouseDown: (event: Event) => event.preventDefault() } as unknown as ViewProps)
  : {};

export const ClearButton = ({ onPress }: { onPress: () => void }) => (
  <View {...keepFocus}>
    <Pressable
      accessibilityRole="button"
      accessibilityLabel="지우기"
      tabIndex={-1}
      hitSlop={hitSlop5}
      onPress={onPress}
    >
      <Icon name="clear" size={20} />
    </Pressable>
  </View>
);

type MessageLineProps = { id?: string; kind: 'error' | 'success'; message: Message };

function MessageLine({ id, kind, message }: MessageLineProps) {
  const text = message === true ? '' : message;
  const color = kind === 'error' ? Colors.primary.red_kavrin : Colors.primary.green_kavrin;

  useEffect(() => {
    if (text) announce(text);
  }, [text]);

  return (
    <View id={id} style={styles.message} role={kind === 'error' ? 'alert' : 'status'} aria-live="polite">
      <Icon name={kind} size={16} accessibilityLabel={text ? undefined : MARKS[kind]} />
      <Typography.L12 color={color} style={styles.messageText}>
        {text}
      </Typography.L12>
    </View>
  );
}

const MARKS = { error: '오류', success: '확인됨' };

const styles = StyleSheet.create({
  labels: { marginBottom: 8, flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center' },
  hint: { width: '100%' },
  box: {
    width: '100%',
    minHeight: 42,
    paddingTop: 8,
    paddingBottom: 10,
    paddingLeft: 14,
    borderWidth: 1,
    borderRadius: 4,
    fontFamily: FontFamily.regular,
    fontSize: 14,
    lineHeight: 20,
    color: Colors.base.black,
    backgroundColor: Colors.base.white,
    // The border shows the focus.
    outlineStyle: 'solid',
    outlineWidth: 0,
  },
  readOnly: { color: Colors.base.grey600, backgroundColor: Colors.base.grey100 },
  // Phones fit a box without a height to its text by themselves.
  multiline: { textAlignVertical: 'top', ...(isWeb && { fieldSizing: 'content' }) },
  message: { marginVertical: 8, flexDirection: 'row', alignItems: 'center' },
  messageText: { marginLeft: 4, flexShrink: 1 },
});

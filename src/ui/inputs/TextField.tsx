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
import { announceToVoiceOver } from '@/ui/overlays/announceToVoiceOver';
import { Typography } from '@/ui/text/Typography';

import { cleanEmail, cleanPassword, type TextCleaner } from './cleanText';
import { useFrozenDuringPress } from './useFrozenDuringPress';
import { writeCleanedText } from './writeCleanedText';

/** The text of the line below an input. With `true` the line has only an icon, and with `false` there is no line. */
export type FieldMessage = string | boolean;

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
  /**
   * For an input that accepts only a number, a code or the like: finds the number in a longer text that the user
   * pastes. See `cleanText.ts`. Don't set `maxLength` as well, because it would cut off the pasted text first.
   */
  clean?: TextCleaner;
  /** Null for an input without a label. */
  label?: string | null;
  /** A small grey text beside the label. */
  guideLabel?: string;
  placeholder?: string;
  height?: DimensionValue;
  /** If false, there is no button that empties the input. Otherwise it appears while the input has the focus. */
  isShowClearBtn?: boolean;
  type?: string;
  error?: FieldMessage;
  success?: FieldMessage;
  /** An input with this ref gets the focus as soon as it is mounted. */
  inputRef?: RefObject<TextInputInstance | null>;
  /** Replaces `inputRef` for an input that doesn't get the focus at once. */
  ref?: RefObject<TextInputInstance | null>;
};

type Props = TextFieldProps &
  Pick<TextInputProps, 'autoFocus' | 'multiline' | 'style'> & {
    /** Makes the border red. By default, it is red while there is an `error`. */
    isWrong?: boolean;
    labelIndent?: number;
    /** Rendered after `guideLabel`. */
    guide?: ReactNode;
    /** Renders the buttons at the right end of the input. They include a clear button if the argument is true. */
    renderEnd: (hasClearButton: boolean) => ReactNode;
  };

const acceptEveryText: TextCleaner = (text) => text;

function getDefaultCleaner(isPassword: boolean, keyboardType: TextInputProps['keyboardType']): TextCleaner {
  if (isPassword) return cleanPassword;
  return keyboardType === 'email-address' ? cleanEmail : acceptEveryText;
}

/**
 * Returns the text that an input shows after the user has changed `previousText` to `text`. If the result is undefined,
 * the input keeps the previous text. `clean` finds the number, code or the like that the input accepts.
 */
function cleanChangedText(text: string, previousText: string, clean: TextCleaner): string | undefined {
  const cleanedText = clean(text);
  // If the user pastes a new number behind the old number, `clean` may still find the old number. In this case, the new
  // number replaces the old one if it is complete.
  const hasFoundOldNumber = cleanedText === previousText && text.startsWith(previousText);
  const pastedText = hasFoundOldNumber ? clean(text.slice(previousText.length)) : undefined;
  const isPastedTextComplete = !!pastedText && pastedText.length >= previousText.length;
  return isPastedTextComplete ? pastedText : cleanedText;
}

/**
 * The base of `InputWithButton` and `LabeledInput`: a label, the input, and lines for an error or a success below it.
 */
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
  clean = getDefaultCleaner(secureTextEntry, keyboardType),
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

  function handleChangeText(text: string): void {
    const newText = cleanChangedText(text, value, clean);
    // If `onChangeText` is not called, `value` stays the same, and React restores the previous text of the input.
    if (newText || !text) onChangeText?.(newText ?? '');
  }

  return (
    <View>
      <View style={styles.labels}>
        {!!label && <Typography.L12 style={{ marginLeft: labelIndent }}>{` ${label} `}</Typography.L12>}
        {!!guideLabel && <Typography.L10 color={Colors.base.grey600}>{guideLabel}</Typography.L10>}
        {guide}
        {/* On a page that the user has enlarged, the input is too narrow for its placeholder. */}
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
          // On phones, an input that can't be edited ignores taps. The keyboard of another input would stay open.
          onPress={editable ? undefined : Keyboard.dismiss}
          keyboardType={keyboardType}
          secureTextEntry={secureTextEntry}
          onChange={isWeb ? (event) => writeCleanedText(event, value, clean) : undefined}
          onChangeText={handleChangeText}
          autoCapitalize={autoCapitalize}
          allowFontScaling={false}
          accessibilityLabel={label || placeholder}
          aria-invalid={isWrong}
          // Screen readers of browsers use `aria-describedby`, those of phones `accessibilityHint`.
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
 * Props for a view with buttons that are shown only while an input has the focus. In a browser, a mouse press on such a
 * button would take the focus from the input. The button would disappear before the click. These props prevent that.
 */
export const keepFocusProps = isWeb
  ? ({ onMouseDown: (event: Event) => event.preventDefault() } as unknown as ViewProps)
  : {};

/** A button that empties an input. The input keeps the focus, so that the user can go on typing. */
export const ClearButton = ({ onPress }: { onPress: () => void }) => (
  <View {...keepFocusProps}>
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

type MessageLineProps = { id?: string; kind: 'error' | 'success'; message: FieldMessage };

/**
 * The line with an error or a success below an input. If `message` is only `true`, there is just an icon, which then
 * has a label for screen readers.
 */
function MessageLine({ id, kind, message }: MessageLineProps) {
  const text = message === true ? '' : message;
  const color = kind === 'error' ? Colors.primary.red_kavrin : Colors.primary.green_kavrin;

  useEffect(() => {
    if (text) announceToVoiceOver(text);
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
    // The browser's outline is not needed, because the border shows the focus.
    outlineStyle: 'solid',
    outlineWidth: 0,
  },
  readOnly: { color: Colors.base.grey600, backgroundColor: Colors.base.grey100 },
  // An input without a height grows with its text. Browsers need `fieldSizing` for that, but phones don't.
  multiline: { textAlignVertical: 'top', ...(isWeb && { fieldSizing: 'content' }) },
  message: { marginVertical: 8, flexDirection: 'row', alignItems: 'center' },
  messageText: { marginLeft: 4, flexShrink: 1 },
});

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

/** The message below an input. `true` shows only an icon, and `false` shows nothing. */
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
   * Cleans a text that the user has pasted. For example, `cleanPhone` finds the phone number in a longer text. Don't
   * set `maxLength` as well, because that would cut off the pasted text first.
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
  /** The ref of an input that gets the focus as soon as it is mounted. */
  inputRef?: RefObject<TextInputInstance | null>;
  /** The ref of any other input. */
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

/** Returns the part of the text that the input accepts, such as a phone number. Undefined if it accepts nothing. */
function findAcceptedText(text: string, previousText: string, clean: TextCleaner): string | undefined {
  const acceptedText = clean(text);
  // The user may have pasted a new number behind the old one: "01012345678Kim 010-9430-6665". `clean` then finds the
  // old number, but the user wants the new one.
  const hasFoundOldNumber = acceptedText === previousText && text.startsWith(previousText);
  if (!hasFoundOldNumber) return acceptedText;
  const newNumber = clean(text.slice(previousText.length));
  const isNewNumberComplete = !!newNumber && newNumber.length >= previousText.length;
  return isNewNumberComplete ? newNumber : acceptedText;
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
    const acceptedText = findAcceptedText(text, value, clean);
    const isRejected = !acceptedText && text !== '';
    if (isRejected) return; // `value` stays the same, so React restores the previous text of the input.
    onChangeText?.(acceptedText ?? '');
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
          {...{ type }} // The types of `TextInput` don't have this prop.
          ref={ref}
          value={value}
          placeholder={isNarrow ? '' : placeholder}
          editable={editable}
          // On phones, a tap on a read-only input doesn't close the keyboard of another input. So close it here.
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
 * Props for a view with buttons that are visible only while an input has the focus. Without these props, a mouse
 * press on a button would take the focus from the input, and the button would disappear before the click.
 */
export const keepFocusProps = isWeb
  ? ({ onMouseDown: (event: Event) => event.preventDefault() } as unknown as ViewProps)
  : {};

/** A button that empties an input. */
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

/** The line with an error or a success below an input. */
function MessageLine({ id, kind, message }: MessageLineProps) {
  const text = message === true ? '' : message; // `true` stands for an icon without a text.
  const color = kind === 'error' ? Colors.primary.red_kavrin : Colors.primary.green_kavrin;

  useEffect(() => {
    if (text) announceToVoiceOver(text);
  }, [text]);

  return (
    <View id={id} style={styles.message} role={kind === 'error' ? 'alert' : 'status'} aria-live="polite">
      {/* Without a text, screen readers need a label for the icon. */}
      <Icon name={kind} size={16} accessibilityLabel={text ? undefined : ICON_LABELS[kind]} />
      <Typography.L12 color={color} style={styles.messageText}>
        {text}
      </Typography.L12>
    </View>
  );
}

const ICON_LABELS = { error: '오류', success: '확인됨' };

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

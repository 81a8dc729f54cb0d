import type { ReactNode } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';

import { Colors } from '@/core/theme';
import { EventButton } from '@/ui/buttons/EventButton';
import { useIsNarrow } from '@/ui/layout/useIsNarrow';
import { useScreenSize } from '@/ui/layout/useScreenSize';
import { LoadingSpinner } from '@/ui/overlays/LoadingSpinner';
import { CachedImage } from '@/ui/pictures/images';
import { TextStyles, Typography } from '@/ui/text/Typography';

import { ClearButton, TextField, type FieldMessage, type TextFieldProps } from './TextField';

type InputProps = TextFieldProps & { fontSize?: 'small' };

type InputWithButtonProps = InputProps & {
  multiline?: boolean;
  /** An error about words that are not allowed. It replaces `error`. With `true`, only the border turns red. */
  forbidden?: FieldMessage;
  buttonText?: string;
  buttonActive?: boolean;
  /** True while the button's request is running. The button shows a spinner and can't be pressed. */
  isBusy?: boolean;
  buttonColor?: string;
  buttonStyle?: StyleProp<ViewStyle>;
  /** After a press, the button ignores further presses for this many milliseconds. */
  buttonThrottle?: number;
  onPressButton?: () => void;
  /** Rendered inside the input, to the left of the button. */
  beforeButton?: ReactNode;
};

/** On a narrower screen, placeholders need a smaller font, or they would be cut off. */
const MIN_WIDTH_FOR_USUAL_FONT = 360;

/** True if the input shows its placeholder, because it is empty, and the screen is too narrow for the usual font. */
function useNeedsSmallPlaceholder(value?: string): boolean {
  return useScreenSize().width < MIN_WIDTH_FOR_USUAL_FONT && !value;
}

/** A text input with a button inside, for example to check the text or to send it. */
export function InputWithButton({
  forbidden,
  error,
  fontSize,
  buttonText = 'Button',
  buttonActive = true,
  isBusy = false,
  buttonColor = Colors.primary.red_kavrin,
  buttonStyle,
  buttonThrottle,
  onPressButton,
  beforeButton,
  ...field
}: InputWithButtonProps) {
  const needsSmallPlaceholder = useNeedsSmallPlaceholder(field.value);
  const isNarrow = useIsNarrow();
  const hasOnlyRedBorder = forbidden === true;
  return (
    <TextField
      {...field}
      error={hasOnlyRedBorder ? false : forbidden || error}
      isWrong={!!error || !!forbidden}
      labelIndent={6}
      style={[
        styles.besideButton,
        fontSize === 'small' && { fontSize: 13, lineHeight: 18 },
        needsSmallPlaceholder && styles.tightBesideButton,
        isNarrow && styles.besideClear,
      ]}
      renderEnd={(hasClearButton) => (
        <View style={[styles.buttons, isNarrow && styles.underBox]}>
          {hasClearButton && <ClearButton onPress={() => field.onChangeText?.('')} />}
          {beforeButton}
          <EventButton
            preventSerialClicksThrottle={buttonThrottle}
            accessibilityLabel={buttonText}
            accessibilityState={{ busy: isBusy }}
            disabled={!buttonActive || isBusy}
            style={[
              styles.button,
              { backgroundColor: buttonActive ? buttonColor : Colors.base.grey350 },
              buttonStyle,
            ]}
            onPress={onPressButton}
          >
            {isBusy ? (
              <LoadingSpinner isOnDark />
            ) : (
              <Typography.L12 isBold color={Colors.base.white}>
                {buttonText}
              </Typography.L12>
            )}
          </EventButton>
        </View>
      )}
    />
  );
}

type LabeledInputProps = InputProps & {
  /** Renders an element after `guideLabel`. */
  guideComponent?: () => ReactNode;
  autoFocus?: boolean;
  multiline?: boolean;
  /** A small picture at the right end of the input. */
  imageUrl?: string;
};

/** The usual text input of a form, with a label above it. */
export function LabeledInput({ guideComponent, imageUrl, fontSize, ...field }: LabeledInputProps) {
  const needsSmallPlaceholder = useNeedsSmallPlaceholder(field.value);
  return (
    <TextField
      {...field}
      guide={guideComponent?.()}
      style={[
        styles.besideClear,
        fontSize === 'small' && [TextStyles.Description12, needsSmallPlaceholder && styles.tightSmall],
      ]}
      renderEnd={(hasClearButton) => (
        <>
          {hasClearButton && (
            <View style={styles.clear}>
              <ClearButton onPress={() => field.onChangeText?.('')} />
            </View>
          )}
          {!!imageUrl && <CachedImage source={{ uri: imageUrl }} style={styles.picture} />}
        </>
      )}
    />
  );
}

const styles = StyleSheet.create({
  besideButton: { paddingRight: 115 },
  besideClear: { paddingRight: 35 },
  tightBesideButton: { fontSize: 12, letterSpacing: -0.3 },
  tightSmall: { fontSize: 11, paddingRight: 14 },
  buttons: { position: 'absolute', top: 7, right: 7, flexDirection: 'row', alignItems: 'center' },
  underBox: { position: 'relative', top: 0, right: 0, marginTop: 7, alignSelf: 'flex-end' },
  button: {
    width: 76,
    height: 28,
    marginLeft: 7,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 4,
  },
  clear: { position: 'absolute', top: 11, right: 12 },
  picture: { position: 'absolute', top: 8, right: 10, width: 26, height: 26 },
});

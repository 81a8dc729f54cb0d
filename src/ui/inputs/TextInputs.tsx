import type { ReactNode } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';

import { Colors } from '@/core/theme';
import { EventButton } from '@/ui/buttons/EventButton';
import { useIsNarrow } from '@/ui/layout/useIsNarrow';
import { useScreenSize } from '@/ui/layout/useScreenSize';
import { LoadingSpinner } from '@/ui/overlays/LoadingSpinner';
import { CachedImage } from '@/ui/pictures/images';
import { TextStyles, Typography } from '@/ui/text/Typography';

import { ClearButton, TextField, type Message, type TextFieldProps } from './TextField';

type InputProps = TextFieldProps & { fontSize?: 'small' };

type InputWithButtonProps = InputProps & {
  multiline?: boolean;
  /** What is wrong with the words themselves. It takes the error's place. */
  forbidden?: Message;
  buttonText?: string;
  buttonActive?: boolean;
  /** What the button has sent is under way. */
  isBusy?: boolean;
  buttonColor?: string;
  buttonStyle?: StyleProp<ViewStyle>;
  /** For how many milliseconds after a press the button ignores further ones. */
  buttonThrottle?: number;
  onPressButton?: () => void;
  /** Stands in the box, to the left of the button. */
  beforeButton?: ReactNode;
};

const ROOMY_WIDTH = 360;

/** Whether a box shows its placeholder on one of the narrowest phones, where the usual size would be cut off. */
function useIsPlaceholderTight(value?: string): boolean {
  return useScreenSize().width < ROOMY_WIDTH && !value;
}

/** A line of text with a button in its box, to check or to send what was typed. */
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
  const isTight = useIsPlaceholderTight(field.value);
  const isNarrow = useIsNarrow();
  return (
    <TextField
      {...field}
      // A forbidden word without a text colours the box and says nothing.
      error={forbidden === true ? false : forbidden || error}
      isWrong={!!error || !!forbidden}
      labelIndent={6}
      style={[
        styles.besideButton,
        fontSize === 'small' && { fontSize: 13, lineHeight: 18 },
        isTight && styles.tightBesideButton,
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
  /** Renders what follows the guide label. */
  guideComponent?: () => ReactNode;
  autoFocus?: boolean;
  multiline?: boolean;
  /** A small picture at the end of the box. */
  imageUrl?: string;
};

export function LabeledInput({ guideComponent, imageUrl, fontSize, ...field }: LabeledInputProps) {
  const isTight = useIsPlaceholderTight(field.value);
  return (
    <TextField
      {...field}
      guide={guideComponent?.()}
      style={[
        styles.besideClear,
        fontSize === 'small' && [TextStyles.Description12, isTight && styles.tightSmall],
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

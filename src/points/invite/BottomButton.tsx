/*
 * Draws a bar that is fixed to the bottom edge of its parent and holds one button. The caller owns
 * the request: it passes `isBusy`, and the button then swaps its text for a spinner and refuses
 * presses. The label stays available to screen readers in that state.
 */
import { StyleSheet, View } from 'react-native';

import { Colors } from '@/core/theme';
import { EventButton } from '@/ui/buttons/EventButton';
import { LoadingSpinner } from '@/ui/overlays/LoadingSpinner';
import { Typography } from '@/ui/text/Typography';

/**
 * The bar's vertical padding of 10 on both sides is part of this height, which leaves 50 for the
 * button.
 */
export const BOTTOM_BUTTON_HEIGHT = 70;

type Props = {
  text: string;
  /**
   * Changes the colour only. A grey button still reacts to presses unless `disabled` is set too.
   */
  isGrey?: boolean;
  disabled?: boolean;
  /** True while the button's request is pending. */
  isBusy: boolean;
  onPress: () => void;
};

/** A wide button over the bottom of the page. The page needs a padding of `BOTTOM_BUTTON_HEIGHT` below its content. */
export const BottomButton = ({ text, isGrey, disabled, isBusy, onPress }: Props) => (
  <View style={styles.bar}>
    <EventButton
      accessibilityLabel={text}
      accessibilityState={{ busy: isBusy }}
      disabled={disabled || isBusy}
      preventSerialClicksThrottle={2000}
      style={[styles.button, isGrey && styles.grey]}
      onPress={onPress}
    >
      {isBusy ? (
        <LoadingSpinner isOnDark />
      ) : (
        <Typography.L16 isBold color={Colors.base.white} style={styles.text}>
          {text}
        </Typography.L16>
      )}
    </EventButton>
  </View>
);

/**
 * `grey` follows `button` in the style array, so its background wins.
 */
const styles = StyleSheet.create({
  bar: {
    position: 'absolute',
    left: 0,
    right: 0,
    bottom: 0,
    height: BOTTOM_BUTTON_HEIGHT,
    paddingVertical: 10,
    paddingHorizontal: 20,
    backgroundColor: Colors.base.white,
  },
  button: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 4,
    backgroundColor: Colors.primary.red_kavrin,
  },
  text: { textAlign: 'center' },
  grey: { backgroundColor: Colors.base.grey350 },
});

/*
 * Lets the user choose photo or coloured shape for each car, and swap which car is in front. The
 * chosen values and the swap animation belong to the parent and come in as props, so a press only
 * reports what was asked for. Each switch keeps just the state of its own sliding background: a
 * change of `isFill` starts the slide, and a timer of the same length recolours the labels
 * afterwards.
 */
import { useEffect, useState } from 'react';
import { Animated, Easing, StyleSheet, View } from 'react-native';

import { isWeb } from '@/core/config/platformFlags';
import { Colors, FontFamily } from '@/core/theme';
import { EventButton } from '@/ui/buttons/EventButton';
import { compareShapes } from '@/ui/icons/compareShapes';
import { Icon } from '@/ui/icons/Icon';
import { useIsNarrow } from '@/ui/layout/useIsNarrow';
import { Typography } from '@/ui/text/Typography';

import { CAR_COLORS } from './carColors';

type Props = {
  isFirstFill: boolean;
  isSecondFill: boolean;
  /**
   * The parent sets its progress back to 0 after a finished turn, so each press can turn the
   * button from 0 to 180 degrees again.
   */
  convertButtonSpin: Animated.AnimatedInterpolation<string>;
  convertButtonScale: Animated.AnimatedInterpolation<number>;
  onPressConvertButton: () => void;
  /**
   * Receives the wanted state, not a request to toggle. Pressing the option that is already chosen
   * passes the same value again and changes nothing.
   */
  onPressFirstFill: (isFill: boolean) => void;
  onPressSecondFill: (isFill: boolean) => void;
};

/** A switch for each car. The button between the switches brings the car at the back to the front. */
export function MeasureToolbar({ convertButtonSpin, convertButtonScale, ...props }: Props) {
  return (
    <View style={[styles.toolbar, useIsNarrow() && styles.stacked]}>
      <FillToggle
        name="첫 번째 차량 표시"
        isFill={props.isFirstFill}
        indicatorColor={CAR_COLORS.first}
        onPressFill={props.onPressFirstFill}
      />
      <EventButton aria-label="앞뒤 차량 바꾸기" activeOpacity={1} onPress={props.onPressConvertButton}>
        <Animated.View style={{ transform: [{ scale: convertButtonScale }, { rotate: convertButtonSpin }] }}>
          <Icon name={compareShapes.swap_layers} size={42} />
        </Animated.View>
      </EventButton>
      <FillToggle
        name="두 번째 차량 표시"
        isFill={props.isSecondFill}
        indicatorColor={CAR_COLORS.second}
        onPressFill={props.onPressSecondFill}
      />
    </View>
  );
}

/**
 * Two options fill the switch exactly: 116 wide minus 8 padding on both sides leaves 100, or 2 ×
 * 50. One option's width is therefore also the distance that the background slides, from 8 to 58.
 */
const OPTION_SIZE = { width: 50, height: 30 };
const SLIDE_TIME = 200;

type ToggleProps = {
  name: string;
  isFill: boolean;
  indicatorColor: string;
  onPressFill: (isFill: boolean) => void;
};

/** Two buttons for one of the cars: "이미지" shows the car as a photo, and "색상" as a coloured shape. */
function FillToggle({ name, isFill, indicatorColor, onPressFill }: ToggleProps) {
  // Starts at the chosen option, so the background does not slide when the switch first appears.
  // Until the first timer ends, neither label is white.
  const [translateX] = useState(() => new Animated.Value(isFill ? OPTION_SIZE.width : 0));
  /** The button with a white label. True: "색상" (coloured shape). False: "이미지" (photo). */
  const [highlightedOption, setHighlightedOption] = useState<boolean>();

  useEffect(() => {
    // If a slide is still running, starting another on the same value replaces it and continues
    // from the current position.
    Animated.timing(translateX, {
      toValue: isFill ? OPTION_SIZE.width : 0,
      duration: SLIDE_TIME,
      easing: Easing.inOut(Easing.cubic),
      useNativeDriver: !isWeb,
    }).start();
    // A white label is only readable on the coloured background. So wait until the background has slid to the button.
    const timer = setTimeout(() => setHighlightedOption(isFill), SLIDE_TIME);
    // After two quick presses, the timer of the first one would otherwise turn the wrong label
    // white for a moment.
    return () => clearTimeout(timer);
  }, [isFill, translateX]);

  const renderOption = (label: string, isColorOption: boolean) => (
    <EventButton
      accessibilityRole="radio"
      aria-checked={isFill === isColorOption}
      activeOpacity={1}
      style={styles.option}
      onPress={() => onPressFill(isColorOption)}
    >
      <Typography.L12 style={highlightedOption === isColorOption ? styles.coveredLabel : styles.label}>
        {label}
      </Typography.L12>
    </EventButton>
  );

  // The background comes first so that the labels, rendered later, are drawn on top of it.
  return (
    <View role="radiogroup" aria-label={name} style={styles.toggle}>
      <Animated.View
        style={[styles.pill, { backgroundColor: indicatorColor, transform: [{ translateX }] }]}
      />
      {renderOption('이미지', false)}
      {renderOption('색상', true)}
    </View>
  );
}

/**
 * The background is centred by its offset: (42 - 30) / 2 = 6. A new height for the switch or its
 * options needs a new `top`.
 */
const styles = StyleSheet.create({
  toolbar: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  stacked: { flexDirection: 'column', gap: 8 },
  toggle: {
    width: 116,
    height: 42,
    flexDirection: 'row',
    alignItems: 'center',
    paddingHorizontal: 8,
    borderRadius: 4,
    backgroundColor: Colors.base.grey100,
  },
  pill: {
    ...OPTION_SIZE,
    position: 'absolute',
    top: 6,
    left: 8,
    borderRadius: 4,
    boxShadow: '0 1px 3px rgba(0, 0, 0, 0.2)',
  },
  option: { ...OPTION_SIZE, alignItems: 'center', justifyContent: 'center' },
  label: { color: Colors.base.grey600, fontFamily: FontFamily.regular },
  coveredLabel: { color: Colors.base.white, fontFamily: FontFamily.bold },
});

/*
 * Draws a pair of full-width buttons and keeps no state: the caller supplies the texts and the
 * actions, and may replace the colours and the bold type.
 */
import { StyleSheet, View } from 'react-native';

import { Colors } from '@/core/theme';
import { EventButton } from '@/ui/buttons/EventButton';
import { Typography } from '@/ui/text/Typography';

/**
 * Only the texts and the handlers are required. Without the other values, the top button is dark
 * grey and the bottom one red, both with bold white text.
 */
type Props = {
  topText: string;
  bottomText: string;
  handleTopPress: () => void;
  handleBottomPress: () => void;
  topBtnColor?: string;
  bottomBtnColor?: string;
  topTextColor?: string;
  bottomTextColor?: string;
  isTopTextBold?: boolean;
  isBottomTextBold?: boolean;
};

/** Two large buttons, one above the other. */
export function InstallPromptButtons({
  topText,
  bottomText,
  handleTopPress,
  handleBottomPress,
  topBtnColor = Colors.base.grey900,
  bottomBtnColor = Colors.primary.red_kavrin,
  topTextColor = Colors.base.white,
  bottomTextColor = Colors.base.white,
  isTopTextBold = true,
  isBottomTextBold = true,
}: Props) {
  // The background colour stands after the shared style, so it would win if that style had a
  // colour too.
  return (
    <View>
      <EventButton style={[styles.button, { backgroundColor: topBtnColor }]} onPress={handleTopPress}>
        <Typography.P14 isBold={isTopTextBold} color={topTextColor}>
          {topText}
        </Typography.P14>
      </EventButton>
      <EventButton style={[styles.button, { backgroundColor: bottomBtnColor }]} onPress={handleBottomPress}>
        <Typography.P14 isBold={isBottomTextBold} color={bottomTextColor}>
          {bottomText}
        </Typography.P14>
      </EventButton>
    </View>
  );
}

/**
 * The width follows the parent, so any side margins have to come from there.
 */
const styles = StyleSheet.create({
  button: { width: '100%', height: 66, alignItems: 'center', justifyContent: 'center', borderRadius: 12 },
});

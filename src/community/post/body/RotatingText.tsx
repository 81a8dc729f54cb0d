import { useEffect, useState } from 'react';
import { Animated, type StyleProp, type TextStyle } from 'react-native';

import { isWeb } from '@/core/config/platformFlags';

/** Milliseconds before each text appears. */
const PAUSE = 100;
/** The values of the animation: the text is hidden before it appears (0), visible (0.5) and hidden again (1). */
const STAGES = [0, 0.5, 1];

type Props = { textList: readonly string[]; style?: StyleProp<TextStyle>; delay?: number; duration?: number };

/** Shows one text after the other, in an endless loop. Each text fades in, stays for `delay` ms, and fades out. */
export function RotatingText({ textList, style, delay = 800, duration = 300 }: Props) {
  const [progress] = useState(() => new Animated.Value(0));
  const [textCount, setTextCount] = useState(0);

  useEffect(() => {
    const createAnimation = (toValue: number, delayBefore: number) =>
      Animated.timing(progress, {
        toValue,
        duration,
        delay: delayBefore,
        useNativeDriver: !isWeb,
        isInteraction: false,
      });
    // From 0 to 0.5, the text fades in. From 0.5 to 1, it fades out.
    const animation = Animated.sequence([createAnimation(0.5, PAUSE), createAnimation(1, delay)]);
    progress.setValue(0);
    animation.start(({ finished }) => {
      if (finished) setTextCount(textCount + 1); // Shows the next text, and runs this effect again.
    });
    return () => animation.stop();
  }, [textCount, delay, duration, progress]);

  const opacity = progress.interpolate({ inputRange: STAGES, outputRange: [0, 1, 0] });
  const translateY = progress.interpolate({ inputRange: STAGES, outputRange: [5, 0, -8] });
  return (
    <Animated.Text allowFontScaling={false} style={[style, { opacity, transform: [{ translateY }] }]}>
      {textList[textCount % textList.length]}
    </Animated.Text>
  );
}

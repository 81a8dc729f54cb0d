import { useEffect, useState } from 'react';
import { Animated, type StyleProp, type TextStyle } from 'react-native';

import { isWeb } from '@/core/config/platformFlags';

const PAUSE = 100;
const STAGES = [0, 0.5, 1];

type Props = { textList: readonly string[]; style?: StyleProp<TextStyle>; delay?: number; duration?: number };

/** One text after the other. Each rises into place, stays for `delay`, and rises out of sight. */
export function RotatingText({ textList, style, delay = 800, duration = 300 }: Props) {
  const [progress] = useState(() => new Animated.Value(0));
  const [turn, setTurn] = useState(0);

  useEffect(() => {
    const move = (toValue: number, wait: number) =>
      Animated.timing(progress, {
        toValue,
        duration,
        delay: wait,
        useNativeDriver: !isWeb,
        isInteraction: false,
      });
    const run = Animated.sequence([move(0.5, PAUSE), move(1, delay)]);
    progress.setValue(0);
    run.start(({ finished }) => finished && setTurn(turn + 1));
    return () => run.stop();
  }, [turn, delay, duration, progress]);

  const opacity = progress.interpolate({ inputRange: STAGES, outputRange: [0, 1, 0] });
  const translateY = progress.interpolate({ inputRange: STAGES, outputRange: [5, 0, -8] });
  return (
    <Animated.Text allowFontScaling={false} style={[style, { opacity, transform: [{ translateY }] }]}>
      {textList[turn % textList.length]}
    </Animated.Text>
  );
}

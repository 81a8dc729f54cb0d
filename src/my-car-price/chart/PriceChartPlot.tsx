import { useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import Svg, { Circle, Line } from 'react-native-svg';

import { useScreenSize } from '@/ui/layout/useScreenSize';
import { LoadingSpinner } from '@/ui/overlays/LoadingSpinner';

export { CHART_HEIGHT } from './chartScale';

const HEIGHT = 220;
const RED = '#ff0000';
/**
 * The smallest distance between two points. Until the labels are measured, all points have nearly the same position.
 */
const MIN_DISTANCE = 10;
const TOUCH_SIZE = 40;

type Props = { points: { x: number; y: number; /** For screen readers. */ name: string }[] };

/** Draws the line of `PriceChart`. The user can select one of its points. */
export default function PriceChartPlot({ points }: Props) {
  const { width } = useScreenSize(true);
  const [selection, setSelection] = useState({ points, index: 0 });
  // When the points change, the first point is selected again.
  const selected = points[selection.points === points ? selection.index : 0];

  const isMeasured = points.every(({ x }, index) => x - (points[index - 1]?.x ?? 0) > MIN_DISTANCE);
  if (!selected || !isMeasured) {
    return (
      <View style={styles.waiting}>
        <LoadingSpinner label="차트를 그리는 중" size="large" />
      </View>
    );
  }

  return (
    <View>
      <Svg width={width} height={HEIGHT} viewBox={`0 0 ${width} ${HEIGHT}`} style={styles.surface}>
        {points.slice(1).map(({ x, y }, index) => (
          <Line
            key={index}
            x1={points[index]!.x}
            y1={points[index]!.y}
            x2={x}
            y2={y}
            stroke={RED}
            strokeWidth={2}
          />
        ))}
        <Line
          x1={selected.x}
          y1={selected.y}
          x2={selected.x}
          y2={HEIGHT}
          stroke={RED}
          strokeWidth={1}
          strokeDasharray="4 6"
        />
        {points.map((point, index) => (
          <Circle
            key={index}
            cx={point.x}
            cy={point.y}
            r={4}
            fill={RED}
            stroke={point === selected ? '#EF333310' : 'none'}
            strokeWidth={20}
          />
        ))}
      </Svg>
      {/* The circles are too small to press. So each has a larger, invisible button, also for screen readers. */}
      {points.map((point, index) => (
        <Pressable
          key={index}
          role="button"
          aria-label={point.name}
          accessibilityState={{ selected: point === selected }}
          aria-current={point === selected || undefined}
          style={[styles.target, { left: point.x - TOUCH_SIZE / 2, top: point.y - TOUCH_SIZE / 2 }]}
          onPress={() => setSelection({ points, index })}
        />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  waiting: { height: 250, alignItems: 'center', justifyContent: 'center' },
  surface: { overflow: 'visible' },
  target: { position: 'absolute', width: TOUCH_SIZE, height: TOUCH_SIZE, borderRadius: TOUCH_SIZE / 2 },
});

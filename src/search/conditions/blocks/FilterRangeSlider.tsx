import { useRef } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';

import { addComma } from '@/core/format';
import { Colors } from '@/core/theme';
import { useScreenSize } from '@/ui/layout/useScreenSize';
import { Typography } from '@/ui/text/Typography';

import type { NumberRange, RangeTarget } from '../types';
import {
  findThumbIndexes,
  getEvenlySpacedStops,
  getMovedThumbIndexes,
  type ThumbIndexes,
} from './sliderStops';
import { SliderThumb, THUMB_SIZE } from './SliderThumb';

const SIDES = [0, 1] as const;
const SIDE_NAMES = ['최소', '최대'] as const;

export type FilterRangeSliderProps = {
  /** The lowest and the highest value. While they are unknown, the slider is an empty track. */
  min: number | undefined;
  max: number | undefined;
  step?: number;
  /** The values at which a thumb can stop. Without this list, there is a stop after each `step`. */
  optionsArray?: readonly number[];
  target: RangeTarget;
  sliderValueList: NumberRange;
  /** Called while the user drags a thumb. */
  handleValueChange: (range: NumberRange) => void;
  /** Called when the user has released the thumb, or has moved it with a key. */
  handleValueChangeFinish: (target: RangeTarget, range: NumberRange) => void;
};

type Props = FilterRangeSliderProps & {
  /** The name of the slider for screen readers. */
  label: string;
  /** Returns a value as text, with its unit. Screen readers read it aloud. */
  formatValue: (value: number) => string;
  containerStyle?: StyleProp<ViewStyle>;
  thumbStyle?: StyleProp<ViewStyle>;
  pressedThumbStyle?: StyleProp<ViewStyle>;
  /** The style for the part of the track between the thumbs. */
  selectedStyle?: StyleProp<ViewStyle>;
  trackStyle?: StyleProp<ViewStyle>;
};

/**
 * A slider with two thumbs, for the lower and the upper end of a range. The thumbs move between stops, which all have
 * the same distance on the screen: see `sliderStops.ts`.
 */
export function FilterRangeSlider({
  min,
  max,
  step = 1,
  optionsArray,
  target,
  sliderValueList,
  handleValueChange,
  handleValueChangeFinish,
  label,
  formatValue,
  containerStyle,
  thumbStyle,
  pressedThumbStyle,
  selectedStyle,
  trackStyle,
}: Props) {
  const trackLength = useScreenSize().width - 68;
  /** The positions of the thumbs when the drag has begun, and now. Undefined if the user is not dragging a thumb. */
  const drag = useRef<{ start: ThumbIndexes; latest: ThumbIndexes }>(undefined);

  const hasBounds = min !== undefined && max !== undefined;
  const stops = hasBounds ? (optionsArray ?? getEvenlySpacedStops(min, max, step)) : [];
  const lastStopIndex = stops.length - 1;
  const stopDistance = trackLength / Math.max(lastStopIndex, 1);
  const thumbIndexes = findThumbIndexes(stops, sliderValueList);
  const toRange = (indexes: ThumbIndexes) => indexes.map((index) => stops[index]!);

  /** Called while the user drags a thumb. `distance` is how far the finger has moved since it touched the thumb. */
  function updateDraggedRange(side: 0 | 1, distance: number): void {
    if (!drag.current) return;
    const { start, latest } = drag.current;
    const stopCount = Math.round(distance / stopDistance);
    // If one thumb covers the other, the user can't choose between them. Then the direction of the drag decides: to the
    // left, the left thumb (0) moves, and to the right, the right thumb (1).
    const areThumbsAtSameStop = start[0] === start[1];
    const sideInDragDirection = stopCount < 0 ? 0 : 1;
    const movedSide = areThumbsAtSameStop ? sideInDragDirection : side;
    const next = getMovedThumbIndexes(start, movedSide, stopCount, lastStopIndex);
    const isSameRange = next[0] === latest[0] && next[1] === latest[1];
    if (isSameRange) return;
    drag.current = { start, latest: next };
    handleValueChange(toRange(next));
  }

  function endDrag(): void {
    if (drag.current) handleValueChangeFinish(target, toRange(drag.current.latest));
    drag.current = undefined;
  }

  /** Called when the user moves a thumb with a key or a screen reader. */
  function moveByStops(side: 0 | 1, stopCount: number): void {
    const next = getMovedThumbIndexes(thumbIndexes, side, stopCount, lastStopIndex);
    if (next[side] !== thumbIndexes[side]) handleValueChangeFinish(target, toRange(next));
  }

  return (
    <View>
      <View style={[styles.slider, { width: trackLength + THUMB_SIZE }, containerStyle]}>
        <View style={[styles.track, { width: trackLength }, trackStyle]} />
        {stops.length > 0 && (
          <>
            <View
              style={[
                styles.track,
                styles.selectedTrack,
                {
                  left: thumbIndexes[0] * stopDistance,
                  width: (thumbIndexes[1] - thumbIndexes[0]) * stopDistance,
                },
                selectedStyle,
              ]}
            />
            {SIDES.map((side) => (
              <SliderThumb
                key={side}
                side={side}
                offset={thumbIndexes[side] * stopDistance}
                label={`${label} ${SIDE_NAMES[side]}`}
                valueText={formatValue(sliderValueList[side] ?? stops[thumbIndexes[side]]!)}
                stopIndex={thumbIndexes[side]}
                lastStopIndex={lastStopIndex}
                style={thumbStyle}
                pressedStyle={pressedThumbStyle}
                onGrab={() => {
                  drag.current = { start: thumbIndexes, latest: thumbIndexes };
                }}
                onDrag={(distance) => updateDraggedRange(side, distance)}
                onRelease={endDrag}
                onStep={(stopCount) => moveByStops(side, stopCount)}
              />
            ))}
          </>
        )}
      </View>
      <View style={styles.bounds}>
        {hasBounds &&
          [min, max].map((bound, side) => (
            <Typography.L11 key={side} color={Colors.base.grey500}>
              {addComma(bound)}
            </Typography.L11>
          ))}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  slider: { height: THUMB_SIZE, alignSelf: 'center', justifyContent: 'center' },
  track: {
    position: 'absolute',
    height: 3,
    marginLeft: THUMB_SIZE / 2,
    borderRadius: 1.5,
    backgroundColor: Colors.base.grey300,
    pointerEvents: 'none',
  },
  selectedTrack: { backgroundColor: Colors.primary.red_kavrin },
  // Together with the lower half of the thumbs, the margin puts the texts 18 points below the track.
  bounds: { height: 16, marginTop: 7.5, flexDirection: 'row', justifyContent: 'space-between' },
});

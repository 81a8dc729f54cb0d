import { useRef } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';

import { addComma } from '@/core/format';
import { Colors } from '@/core/theme';
import { useScreenSize } from '@/ui/layout/useScreenSize';
import { Typography } from '@/ui/text/Typography';

import type { NumberRange, RangeTarget } from '../types';
import { findThumbIndexes, getEvenStops, moveThumb, type ThumbIndexes } from './sliderStops';
import { SliderThumb, THUMB_SIZE } from './SliderThumb';

const SIDES = [0, 1] as const;
const SIDE_NAMES = ['최소', '최대'] as const;

export type FilterRangeSliderProps = {
  /** Without bounds there is only the track. */
  min: number | undefined;
  max: number | undefined;
  step?: number;
  /** Stops in place of the even ones. They stand evenly along the track, whatever their values. */
  optionsArray?: readonly number[];
  target: RangeTarget;
  sliderValueList: NumberRange;
  handleValueChange: (range: NumberRange) => void;
  handleValueChangeFinish: (target: RangeTarget, range: NumberRange) => void;
};

type Props = FilterRangeSliderProps & {
  /** For screen readers. */
  label: string;
  describe: (value: number) => string;
  containerStyle?: StyleProp<ViewStyle>;
  thumbStyle?: StyleProp<ViewStyle>;
  pressedThumbStyle?: StyleProp<ViewStyle>;
  /** Of the span between the thumbs. */
  selectedStyle?: StyleProp<ViewStyle>;
  trackStyle?: StyleProp<ViewStyle>;
};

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
  describe,
  containerStyle,
  thumbStyle,
  pressedThumbStyle,
  selectedStyle,
  trackStyle,
}: Props) {
  const trackLength = useScreenSize().width - 68;
  const drag = useRef<{ from: ThumbIndexes; to: ThumbIndexes }>(undefined);

  const hasBounds = min !== undefined && max !== undefined;
  const stops = hasBounds ? (optionsArray ?? getEvenStops(min, max, step)) : [];
  const lastPlace = stops.length - 1;
  const gap = trackLength / Math.max(lastPlace, 1);
  const places = findThumbIndexes(stops, sliderValueList);
  const toRange = (at: ThumbIndexes) => at.map((place) => stops[place]!);

  function follow(side: 0 | 1, distance: number): void {
    if (!drag.current) return;
    const { from, to: last } = drag.current;
    const by = Math.round(distance / gap);
    // On one stop the upper thumb hides the lower, so the direction tells which is meant.
    const meant = from[0] !== from[1] ? side : by < 0 ? 0 : 1;
    const to = moveThumb(from, meant, by, lastPlace);
    if (to[0] === last[0] && to[1] === last[1]) return;
    drag.current = { from, to };
    handleValueChange(toRange(to));
  }

  function release(): void {
    if (drag.current) handleValueChangeFinish(target, toRange(drag.current.to));
    drag.current = undefined;
  }

  function stepBy(side: 0 | 1, by: number): void {
    const to = moveThumb(places, side, by, lastPlace);
    if (to[side] !== places[side]) handleValueChangeFinish(target, toRange(to));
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
                styles.chosen,
                { left: places[0] * gap, width: (places[1] - places[0]) * gap },
                selectedStyle,
              ]}
            />
            {SIDES.map((side) => (
              <SliderThumb
                key={side}
                side={side}
                offset={places[side] * gap}
                label={`${label} ${SIDE_NAMES[side]}`}
                valueText={describe(sliderValueList[side] ?? stops[places[side]]!)}
                place={places[side]}
                lastPlace={lastPlace}
                style={thumbStyle}
                pressedStyle={pressedThumbStyle}
                onGrab={() => {
                  drag.current = { from: places, to: places };
                }}
                onDrag={(distance) => follow(side, distance)}
                onRelease={release}
                onStep={(by) => stepBy(side, by)}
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
  chosen: { backgroundColor: Colors.primary.red_kavrin },
  // 18 below the track, which runs through the middle of the thumbs.
  bounds: { height: 16, marginTop: 7.5, flexDirection: 'row', justifyContent: 'space-between' },
});

import { useState } from 'react';
import { Animated, Easing } from 'react-native';

import { isWeb } from '@/core/config/platformFlags';
import { addComma } from '@/core/format';

import { haveSameBody } from '../compareValues';
import { CompareRow, MARK_HIGHER_VALUE } from '../rows/CompareRow';
import { CompareSection, SameModelNote } from '../rows/CompareSection';
import type { CarCompareSize, SectionProps } from '../types';
import { MeasureDrawing } from './MeasureDrawing';
import { MeasureToolbar } from './MeasureToolbar';

const Z_INDEX_ON_TOP = 1001;

/** Draws the two cars over each other, at the same scale. Below the drawing are their sizes in numbers. */
export function Measure({ pair }: SectionProps) {
  // True if the car is drawn as a coloured shape, false if it is drawn as a photo.
  const [isFirstFill, setIsFirstFill] = useState(true);
  const [isSecondFill, setIsSecondFill] = useState(false);
  // 0: the second car is in front. `Z_INDEX_ON_TOP`: the first car is in front.
  const [firstZIndex, setFirstZIndex] = useState(0);
  // Goes from 0 to 1 while the button in the toolbar turns.
  const [swapProgress] = useState(() => new Animated.Value(0));

  /** Brings the car at the back to the front, and turns the button in the toolbar. */
  function bringOtherCarToFront(): void {
    setFirstZIndex(firstZIndex ? 0 : Z_INDEX_ON_TOP);
    Animated.timing(swapProgress, {
      toValue: 1,
      duration: 150,
      easing: Easing.inOut(Easing.cubic),
      useNativeDriver: !isWeb,
    }).start(({ finished }) => {
      if (finished) swapProgress.setValue(0);
    });
  }

  const sizes = { first: pair[0].size_info, second: pair[1].size_info };
  const fills = { isFirstFill, isSecondFill };
  return (
    <CompareSection
      title="실측비교"
      information="*제조사 제공 이미지를 활용한 비교이며, 실제와 차이가 있을 수 있습니다."
      isDividerDisabled
    >
      {haveSameBody(pair) && <SameModelNote text="같은 모델의 차량으로 실측이 동일합니다." />}
      <MeasureToolbar
        {...fills}
        convertButtonSpin={swapProgress.interpolate({ inputRange: [0, 1], outputRange: ['0deg', '180deg'] })}
        convertButtonScale={swapProgress.interpolate({ inputRange: [0, 0.5, 1], outputRange: [1, 0.9, 1] })}
        onPressConvertButton={bringOtherCarToFront}
        onPressFirstFill={setIsFirstFill}
        onPressSecondFill={setIsSecondFill}
      />
      <MeasureDrawing {...sizes} {...fills} firstZIndex={firstZIndex} />
      <MeasureRows {...sizes} />
    </CompareSection>
  );
}

const ROWS = [
  ['전고(mm)', 'height'],
  ['전폭(mm)', 'width'],
  ['전장(mm)', 'length'],
  ['휠베이스(mm)', 'wheelbase_distance'],
] as const;

/** One row for each size, with the values of both cars. */
const MeasureRows = ({ first, second }: Record<'first' | 'second', CarCompareSize>) =>
  ROWS.map(([title, size]) => (
    <CompareRow
      key={size}
      title={title}
      firstValue={first[size] && addComma(first[size])}
      secondValue={second[size] && addComma(second[size])}
      {...MARK_HIGHER_VALUE}
    />
  ));

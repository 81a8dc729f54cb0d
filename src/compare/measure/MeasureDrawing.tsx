import { StyleSheet, View, type ViewStyle } from 'react-native';

import { addComma } from '@/core/format';
import { Colors } from '@/core/theme';
import { useShrinkToFit } from '@/ui/layout/useIsNarrow';
import { getCroppedImageUrl } from '@/ui/pictures/imageAddresses';
import { CachedImage } from '@/ui/pictures/images';
import { Typography } from '@/ui/text/Typography';

import type { CarCompareSize } from '../types';
import { CAR_COLORS } from './carColors';
import { SIDE_HEIGHT, useSideMeasure } from './sideMeasure';

/** The height of the taller car in the drawing, in points. */
const FRONT_HEIGHT = 100;
/** The box around the front photos has this many points for each millimetre of the larger car. */
const FRONT_BOX_POINTS_PER_MM = 0.053;

type Props = {
  first: CarCompareSize;
  second: CarCompareSize;
  firstZIndex: number;
  isFirstFill: boolean;
  isSecondFill: boolean;
};

/** Draws both cars over each other: first from the front, then from the side. */
export const MeasureDrawing = (props: Props) => (
  <View style={[styles.drawings, useShrinkToFit()]}>
    <FrontMeasureDrawing {...props} />
    <SideMeasureDrawing {...props} />
  </View>
);

const getFrontSize = ({ width, height }: CarCompareSize): Size => ({
  width: width ?? 0,
  height: height ?? 0,
});

/** Draws both cars from the front, with their differences in height and width. */
function FrontMeasureDrawing(props: Props) {
  const [first, second] = [getFrontSize(props.first), getFrontSize(props.second)];
  const hasAllSizes = [first.width, first.height, second.width, second.height].every((size) => size > 0);
  if (!hasAllSizes) return null;

  const tallest = Math.max(first.height, second.height);
  const widest = Math.max(first.width, second.width);
  // Both cars are scaled by the same factor. The taller car then has the height `FRONT_HEIGHT`.
  const scaleDown = ({ width, height }: Size) => ({
    width: (FRONT_HEIGHT * width) / tallest,
    height: (FRONT_HEIGHT * height) / tallest,
  });
  // The brackets with the differences are placed around this box.
  const boxSize = { width: FRONT_BOX_POINTS_PER_MM * widest, height: FRONT_BOX_POINTS_PER_MM * tallest };
  return (
    <View style={[styles.front, boxSize]}>
      <StackedCars
        {...props}
        view="front"
        firstMeasure={scaleDown(first)}
        secondMeasure={scaleDown(second)}
      />
      <SizeDifferenceBracket {...props} size="height" />
      <SizeDifferenceBracket {...props} size="width" />
    </View>
  );
}

/** Draws both cars from the side, with their differences in length and wheelbase. */
function SideMeasureDrawing(props: Props) {
  const { first, second } = props;
  const measures = useSideMeasure(
    { length: first.length, imageUrl: getPhotoUrl(first, 'side') },
    { length: second.length, imageUrl: getPhotoUrl(second, 'side') },
  );
  return (
    <View style={styles.side}>
      {/* The sizes are undefined until the photos have loaded. The space for the drawing stays empty until then. */}
      {measures && (
        <>
          <StackedCars {...props} {...measures} view="side" />
          <SizeDifferenceBracket {...props} size="length" />
          <SizeDifferenceBracket {...props} size="wheelbase_distance" />
        </>
      )}
    </View>
  );
}

type Size = { width: number; height: number };
type CarView = 'front' | 'side';

const getPhotoUrl = (car: CarCompareSize, view: CarView) =>
  getCroppedImageUrl(car[`${view}_image_url`] ?? undefined);

/** The photos of both cars, drawn over each other. */
function StackedCars({ view, ...props }: Props & { view: CarView; firstMeasure: Size; secondMeasure: Size }) {
  const renderCar = (side: 'first' | 'second', isColorShape: boolean, zIndex: number) => (
    <CachedImage
      // On phones, an existing picture ignores a new tint. The new key replaces the picture.
      key={`${side} ${isColorShape}`}
      testID={`${side}-car-${view}`}
      source={{ uri: getPhotoUrl(props[side], view) }}
      resizeMode={view === 'front' ? 'stretch' : 'contain'}
      tintColor={isColorShape ? CAR_COLORS[side] : undefined}
      style={[styles.car, props[`${side}Measure`], { zIndex, opacity: isColorShape ? 0.5 : 1 }]}
    />
  );
  // If both cars have the z-index 1, the second car covers the first car, because it is rendered later.
  return [
    renderCar('first', props.isFirstFill, props.firstZIndex || 1),
    renderCar('second', props.isSecondFill, 1),
  ];
}

/** A bracket that shows by how much one car is longer, wider or higher. The text has the colour of this car. */
function SizeDifferenceBracket({ first, second, size }: Props & { size: keyof typeof INDICATORS }) {
  const [firstSize, secondSize] = [first[size], second[size]];
  if (!firstSize || !secondSize) return null;
  const { wrapper, bracket } = INDICATORS[size];
  return (
    <View style={[styles.indicator, wrapper]}>
      <View style={[styles.bracket, bracket]} />
      <View style={styles.label}>
        <Typography.L10 isBold color={firstSize >= secondSize ? CAR_COLORS.first : CAR_COLORS.second}>
          {`+${addComma(Math.abs(firstSize - secondSize))}mm`}
        </Typography.L10>
      </View>
    </View>
  );
}

const OPEN_UPWARDS = { borderTopWidth: 0, borderBottomLeftRadius: 4, borderBottomRightRadius: 4 };
const OPEN_DOWNWARDS = { borderBottomWidth: 0, borderTopLeftRadius: 4, borderTopRightRadius: 4 };
const OPEN_RIGHT = { borderRightWidth: 0, borderTopLeftRadius: 4, borderBottomLeftRadius: 4 };

const INDICATORS = {
  height: {
    wrapper: { width: 60, height: 84, left: -70, bottom: 0 },
    bracket: { ...OPEN_RIGHT, width: 6, height: 84, left: 30 },
  },
  width: {
    wrapper: { width: 116, height: 20, bottom: -20 },
    bracket: { ...OPEN_UPWARDS, width: 116, height: 6, top: 4 },
  },
  length: {
    wrapper: { width: 244, height: 20, top: -20, zIndex: 4 },
    bracket: { ...OPEN_DOWNWARDS, width: 244, height: 12, top: 8 },
  },
  wheelbase_distance: {
    wrapper: { width: 144, height: 20, bottom: -14 },
    bracket: { ...OPEN_UPWARDS, width: 116, height: 6, top: 7 },
  },
} satisfies Record<string, { wrapper: ViewStyle; bracket: ViewStyle }>;

const styles = StyleSheet.create({
  drawings: { alignItems: 'center', paddingTop: 50 },
  front: { alignItems: 'center', marginBottom: 75 },
  side: { alignSelf: 'stretch', height: SIDE_HEIGHT, alignItems: 'center', marginBottom: 50 },
  car: { position: 'absolute', bottom: 0 },
  indicator: { position: 'absolute', alignItems: 'center', justifyContent: 'center' },
  bracket: { position: 'absolute', borderWidth: 1, borderColor: Colors.base.grey300 },
  label: { zIndex: 1001, padding: 4, borderRadius: 4, backgroundColor: Colors.base.white },
});

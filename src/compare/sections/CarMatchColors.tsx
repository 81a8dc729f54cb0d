/*
 * Shows the interior and exterior colours of two cars side by side, as a count and a grid of round
 * swatches for each car. Each colour list passes from the pair through a row component to the
 * grid, which turns the RGB numbers into background colours.
 */
import { StyleSheet, View } from 'react-native';

import { Colors } from '@/core/theme';
import { useIsNarrow } from '@/ui/layout/useIsNarrow';

import { useCellWidth } from '../rows/cells';
import { CompareSection } from '../rows/CompareSection';
import { CountRow } from '../rows/CountRow';
import type { CarCompareColor, SectionProps } from '../types';

/**
 * A missing list is allowed: it gives no count and an empty grid.
 */
type ColorList = CarCompareColor[] | null | undefined;

export function CarMatchColors({ pair }: SectionProps) {
  const [{ colors_info: first }, { colors_info: second }] = pair;
  return (
    <CompareSection title="색상" information="*실제 색상과 차이가 있을 수 있습니다.">
      <ColorCompareRows title="내장색상" first={first.interior} second={second.interior} />
      <ColorCompareRows title="외장색상" first={first.exterior} second={second.exterior} />
    </CompareSection>
  );
}

/** The number of colours of each car, and below it the colours. */
function ColorCompareRows({ title, first, second }: { title: string; first: ColorList; second: ColorList }) {
  // Both columns share this minimum width, so a car without colours still keeps its place in the
  // row.
  const cell = [styles.cell, { minWidth: useCellWidth() }];
  // `|| undefined` treats an empty list like a missing one, so the count row receives no number
  // instead of 0.
  return (
    <>
      <CountRow
        title={title}
        unit="종"
        firstCount={first?.length || undefined}
        secondCount={second?.length || undefined}
        disableBorderLine
      />
      <View style={styles.grids}>
        <View style={cell}>
          <ColorSwatchGrid colorList={first} />
        </View>
        <View style={cell}>
          <ColorSwatchGrid colorList={second} />
        </View>
      </View>
    </>
  );
}

/**
 * The index is the key because two colours may have the same RGB values. `useIsNarrow()` has to
 * stay left of the `&&`, since a hook must run on every render.
 */
const ColorSwatchGrid = ({ colorList }: { colorList: ColorList }) => (
  <View style={[styles.grid, useIsNarrow() && styles.narrowGrid]}>
    {colorList?.map(({ R, G, B }, index) => (
      <ColorSwatch key={index} fillColor={`rgb(${R},${G},${B})`} />
    ))}
  </View>
);

const ColorSwatch = ({ fillColor }: { fillColor: string }) => (
  <View testID="color-swatch" style={[styles.swatch, { backgroundColor: fillColor }]} />
);

/**
 * The narrow grid fits three swatches per line: 3 × 16 plus 2 gaps of 10 is 68. A radius of half
 * the swatch size makes a circle, and the border outlines colours as pale as the background.
 */
const styles = StyleSheet.create({
  grids: { flexDirection: 'row', justifyContent: 'space-between', marginBottom: 8 },
  cell: { alignItems: 'center' },
  // Five colours fit into this width.
  grid: { width: 120, flexDirection: 'row', flexWrap: 'wrap', columnGap: 10, rowGap: 6 },
  narrowGrid: { width: 68 },
  swatch: { width: 16, height: 16, borderRadius: 8, borderWidth: 1, borderColor: Colors.base.grey300 },
});

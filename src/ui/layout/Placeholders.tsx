import { Image, StyleSheet, View, type ViewProps } from 'react-native';

import { Colors } from '@/core/theme';

type Size = { width: number; height: number };

export function RowContainer({ style, ...rest }: ViewProps) {
  return <View {...rest} style={[styles.row, style]} />;
}

/** A grey block, shown in place of a text or a picture that is still loading. */
export function Skeleton({ width, height, borderRadius = 4 }: Size & { borderRadius?: number }) {
  return <View style={[styles.block, { width, height, borderRadius }]} />;
}

/** An empty space between other elements. It is white by default, and not transparent. */
export function VoidSpace({
  width = 0,
  height = 0,
  backgroundColor = Colors.base.white,
}: Partial<Size> & { backgroundColor?: string }) {
  return <View style={{ width, height, backgroundColor }} />;
}

const MARGIN = 18;

/** A grey area with the app's logo, shown in place of a picture that is still loading. */
export function SkeletonImage({ width, height, style, ...rest }: Size & ViewProps) {
  const logoWidth = width - 2 * MARGIN;
  const logoHeight = (logoWidth * 5) / 18; // The picture file has these proportions.
  return (
    <View {...rest} style={[styles.image, { width, height }, style]}>
      <Image
        alt=""
        source={require('@/Assets/Images/Brand/placeholder.png')}
        style={{ width: logoWidth, height: logoHeight }}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row' },
  block: { backgroundColor: Colors.base.grey200 },
  image: {
    alignItems: 'center',
    justifyContent: 'center',
    padding: MARGIN,
    backgroundColor: Colors.base.grey100,
  },
});

import { Image, StyleSheet, View, type ViewProps } from 'react-native';

import { Colors } from '@/core/theme';

type Size = { width: number; height: number };

export function RowContainer({ style, ...rest }: ViewProps) {
  return <View {...rest} style={[styles.row, style]} />;
}

/** A grey block where a text or a picture will stand. */
export function Skeleton({ width, height, borderRadius = 4 }: Size & { borderRadius?: number }) {
  return <View style={[styles.block, { width, height, borderRadius }]} />;
}

export function VoidSpace({
  width = 0,
  height = 0,
  backgroundColor = Colors.base.white,
}: Partial<Size> & { backgroundColor?: string }) {
  return <View style={{ width, height, backgroundColor }} />;
}

const MARGIN = 18;

/** The grey cover of a picture that is still loading. */
export function SkeletonImage({ width, height, style, ...rest }: Size & ViewProps) {
  const logoWidth = width - 2 * MARGIN;
  return (
    <View {...rest} style={[styles.image, { width, height }, style]}>
      <Image
        alt=""
        source={require('@/Assets/Images/Brand/placeholder.png')}
        style={{ width: logoWidth, height: (logoWidth * 5) / 18 }}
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

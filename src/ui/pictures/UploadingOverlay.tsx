/*
 * Lays a translucent white veil over the photo, with a spinner on a dark disc in its lower right
 * corner. The caller's `style` is applied last, so it can override the veil's own values.
 */
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';

import { LoadingSpinner } from '@/ui/overlays/LoadingSpinner';

/** Covers a photo with a spinner while the photo is being uploaded. */
export const UploadingOverlay = ({ style }: { style?: StyleProp<ViewStyle> }) => (
  <View style={[styles.veil, style]}>
    <View style={styles.disc}>
      <LoadingSpinner label="사진 올리는 중" isOnDark />
    </View>
  </View>
);

/**
 * `pointerEvents: 'none'` lets presses through to what lies below the veil.
 */
const styles = StyleSheet.create({
  veil: {
    ...StyleSheet.absoluteFill,
    alignItems: 'flex-end',
    justifyContent: 'flex-end',
    padding: 12,
    backgroundColor: '#ffffff66',
    pointerEvents: 'none',
  },
  disc: { padding: 6, borderRadius: 16, backgroundColor: '#18181880' },
});

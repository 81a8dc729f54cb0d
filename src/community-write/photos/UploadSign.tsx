import { ActivityIndicator, StyleSheet, View } from 'react-native';

import { Colors } from '@/core/theme';
import { isUploading, type ImageEntry } from '@/posts/mixedContent';

/** Lies over a photo from its pick until the server has it. */
export const UploadSign = ({ image }: { image: ImageEntry }) =>
  isUploading(image) && (
    <View style={styles.veil}>
      <View style={styles.disc}>
        <ActivityIndicator aria-label="사진 올리는 중" color={Colors.base.white} />
      </View>
    </View>
  );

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

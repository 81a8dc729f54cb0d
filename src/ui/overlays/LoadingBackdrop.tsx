import { StyleSheet, View } from 'react-native';

import { LoadingAnimation, type LoadingStatus } from './LoadingAnimation';

/** Covers its parent with a dark, half-transparent layer and the loading animation. */
export const LoadingBackdrop = ({ status }: { status?: LoadingStatus }) => (
  <View accessible role="progressbar" aria-label="불러오는 중" aria-busy style={styles.dim}>
    <LoadingAnimation status={status} />
  </View>
);

const styles = StyleSheet.create({
  dim: { flex: 1, alignItems: 'center', justifyContent: 'center', backgroundColor: '#00000050' },
});

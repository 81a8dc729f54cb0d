import { StyleSheet, View } from 'react-native';

import { Colors } from '@/core/theme';

import { CloseIconButton } from './CloseIconButton';

/** A cross in a white circle, which removes a card or a photo. It lies on the upper right corner of its parent. */
export const RemoveButton = ({ label, onPress }: { label: string; onPress: () => void }) => (
  <View style={styles.disc}>
    <CloseIconButton label={label} handleClick={() => onPress()} />
  </View>
);

const styles = StyleSheet.create({
  disc: {
    position: 'absolute',
    top: -14,
    right: -14,
    padding: 1,
    borderRadius: 14,
    borderWidth: 1,
    borderColor: Colors.base.grey300,
    backgroundColor: Colors.base.white,
  },
});

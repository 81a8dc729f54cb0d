import { StyleSheet, View } from 'react-native';

import { Colors } from '@/core/theme';
import { ScreenHeader } from '@/ui/headers/ScreenHeader';

/** Stands in for the roulette until its script is there: a white page would flash up before its dark stage. */
export const RouletteCover = () => (
  <View style={styles.screen}>
    <ScreenHeader title="카브린런 시동걸기" rightButtonShare />
  </View>
);

const styles = StyleSheet.create({ screen: { flex: 1, backgroundColor: Colors.base.grey900 } });

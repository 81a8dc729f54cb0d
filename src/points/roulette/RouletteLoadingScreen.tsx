import { StyleSheet, View } from 'react-native';

import { Colors } from '@/core/theme';
import { ScreenHeader } from '@/ui/headers/ScreenHeader';

/** Shown while the code of the roulette loads. It is as dark as the roulette, so that no white screen flashes up. */
export const RouletteLoadingScreen = () => (
  <View style={styles.screen}>
    <ScreenHeader title="카브린런 시동걸기" rightButtonShare />
  </View>
);

const styles = StyleSheet.create({ screen: { flex: 1, backgroundColor: Colors.base.grey900 } });

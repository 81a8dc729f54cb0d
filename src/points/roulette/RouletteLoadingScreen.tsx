import { StyleSheet, View } from 'react-native';

import { Colors } from '@/core/theme';
import { ScreenHeader } from '@/ui/headers/ScreenHeader';

/** A dark screen that is shown while the roulette's code loads. A white one would flash up before the dark roulette. */
export const RouletteLoadingScreen = () => (
  <View style={styles.screen}>
    <ScreenHeader title="카브린런 시동걸기" rightButtonShare />
  </View>
);

const styles = StyleSheet.create({ screen: { flex: 1, backgroundColor: Colors.base.grey900 } });

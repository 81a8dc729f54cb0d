import { StyleSheet, View } from 'react-native';

import { Colors } from '@/core/theme';
import { Typography } from '@/ui/text/Typography';

/** A strip above the main tabs. It shows that the app uses the development servers. */
export function DevModeStrip() {
  return (
    <View style={styles.strip}>
      <Typography.L14 isBold color={Colors.base.white}>
        DEV MODE
      </Typography.L14>
    </View>
  );
}

const styles = StyleSheet.create({
  strip: {
    height: 20,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: Colors.base.grey400,
  },
});

import { useNavigation } from '@react-navigation/native';
import { Pressable, StyleSheet, View } from 'react-native';

import { Colors } from '@/core/theme';
import { Typography } from '@/ui/text/Typography';

/** Stands in for every screen of `UNBUILT_ROUTES`. */
export function UnbuiltScreen() {
  const navigation = useNavigation();
  return (
    <View style={styles.screen}>
      <Typography.H18>아직 만들고 있는 화면이에요</Typography.H18>
      <Typography.P14 color={Colors.base.grey600} style={styles.line}>
        곧 이곳에서 만나요.
      </Typography.P14>
      {navigation.canGoBack() && (
        <Pressable role="button" onPress={() => navigation.goBack()} style={styles.back}>
          <Typography.L14 isBold color={Colors.primary.red_kavrin}>
            이전 화면으로
          </Typography.L14>
        </Pressable>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1, alignItems: 'center', paddingTop: 160, backgroundColor: Colors.base.white },
  line: { marginTop: 8 },
  back: { marginTop: 8, padding: 16 },
});

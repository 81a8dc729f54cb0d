import { useRoute } from '@react-navigation/native';
import { useEffect, useEffectEvent, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { openLogin, OPENER } from '@/core/navigation/navigation';
import { EMAIL_LOGIN, LOGIN } from '@/core/navigation/routeNames';
import { useIsInFront } from '@/core/navigation/useIsInFront';
import { useIsLoggedIn } from '@/core/session/useIsLoggedIn';
import { getStore } from '@/core/state/store';
import { Colors } from '@/core/theme';
import { FullWidthButton } from '@/ui/buttons/FullWidthButton';
import { Typography } from '@/ui/text/Typography';

export const LOGIN_NEEDED = '로그인이 필요한 서비스입니다.';
export const LOG_IN = '로그인하기';

const askForLogin = () => openLogin({ routeName: OPENER });

const LOGINS: readonly string[] = [LOGIN, EMAIL_LOGIN];

/** After a logout in another tab, each step of a browser's back button renders the screens anew. */
const hasJustAsked = (screen: string) => {
  const { navigation } = getStore().getState().breadCrumbs;
  return LOGINS.includes(navigation.findLast(({ name }) => name !== screen)?.name ?? '');
};

/** Opens the login for a guest, once. Who closes it finds the way back to it here. */
export function MembersOnly({ children }: { children: ReactNode }) {
  const isLoggedIn = useIsLoggedIn();
  const isInFront = useIsInFront();
  const { name } = useRoute();
  const openForGuest = useEffectEvent(() => isLoggedIn || !isInFront || hasJustAsked(name) || askForLogin());
  useEffect(() => void openForGuest(), []);

  return isLoggedIn ? children : <WayToLogin />;
}

export const WayToLogin = () => (
  <View style={styles.note}>
    <Typography.P14 color={Colors.base.grey600}>{LOGIN_NEEDED}</Typography.P14>
    <FullWidthButton text={LOG_IN} onPress={askForLogin} />
  </View>
);

const styles = StyleSheet.create({
  note: { flex: 1, paddingHorizontal: 20, paddingTop: 160, alignItems: 'center', gap: 16 },
});

import { useEffect, useEffectEvent, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { openLogin, RETURN_TO_OPENER } from '@/core/navigation/navigation';
import { useIsScreenFocused } from '@/core/navigation/useIsScreenFocused';
import { useIsLoggedIn } from '@/core/session/useIsLoggedIn';
import { Colors } from '@/core/theme';
import { FullWidthButton } from '@/ui/buttons/FullWidthButton';
import { Typography } from '@/ui/text/Typography';

export const LOGIN_REQUIRED_TEXT = '로그인이 필요한 서비스입니다.';
export const LOGIN_BUTTON_TEXT = '로그인하기';

const openLoginAndReturn = () => openLogin({ routeName: RETURN_TO_OPENER });

/** Shows its children only to members. For guests, the login opens. If they close it, they see a notice instead. */
export function MembersOnly({ children }: { children: ReactNode }) {
  const isLoggedIn = useIsLoggedIn();
  const isFocused = useIsScreenFocused();
  const openLoginForGuest = useEffectEvent(() => {
    // Don't open the login while another screen covers this one.
    if (!isLoggedIn && isFocused) openLoginAndReturn();
  });
  useEffect(() => openLoginForGuest(), []);

  return isLoggedIn ? children : <LoginRequiredNotice />;
}

export const LoginRequiredNotice = () => (
  <View style={styles.note}>
    <Typography.P14 color={Colors.base.grey600}>{LOGIN_REQUIRED_TEXT}</Typography.P14>
    <FullWidthButton text={LOGIN_BUTTON_TEXT} onPress={openLoginAndReturn} />
  </View>
);

const styles = StyleSheet.create({
  note: { flex: 1, paddingHorizontal: 20, paddingTop: 160, alignItems: 'center', gap: 16 },
});

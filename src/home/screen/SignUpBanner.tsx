/*
 * Renders the sign-up picture as a button that navigates and then logs the click.
 */
import { StyleSheet } from 'react-native';

import { logAction } from '@/core/analytics/logAction';
import { navigate } from '@/core/navigation/navigation';
import { AUTH, LOGIN, SIGN_UP_FIRST } from '@/core/navigation/routeNames';
import { useRemoteVariables } from '@/integrations/device/useRemoteVariables';
import { EventButton } from '@/ui/buttons/EventButton';
import { CachedImage } from '@/ui/pictures/images';

/**
 * The top bar uses this height as its offset, and the picture is drawn with it. If the two
 * differed, the bar would cover the picture or leave a gap.
 */
export const SIGN_UP_BANNER_HEIGHT = 56;

/** A picture that invites guests to sign up. The server determines the picture. */
export function SignUpBanner({ image }: { image: string }) {
  // If social login is on, the button opens the login screen, otherwise the first step of signing
  // up.
  const { enabled: isSocialLogin } = useRemoteVariables().variables.myPage.socialLogin;

  function openSignUp(): void {
    navigate(AUTH, { screen: isSocialLogin ? LOGIN : SIGN_UP_FIRST, params: { from: 'home_banner' } });
    logAction('home_sign_up_banner_click', '회원가입 유도 배너 클릭');
  }

  return (
    <EventButton accessibilityLabel="회원가입" onPress={openSignUp}>
      <CachedImage source={{ uri: image }} resizeMode="cover" style={styles.picture} />
    </EventButton>
  );
}

const styles = StyleSheet.create({ picture: { width: '100%', height: SIGN_UP_BANNER_HEIGHT } });

import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';

import { airbridgeEvent } from '@/core/analytics/eventLog';
import { logAction } from '@/core/analytics/logAction';
import { APPLE, KAKAO, KAVRIN } from '@/core/config/constants';
import {
  navigate,
  navigationDispatch,
  openLogin,
  routeActions,
  type Navigate,
} from '@/core/navigation/navigation';
import { AUTH, EMAIL_LOGIN } from '@/core/navigation/routeNames';
import { useRouteParams } from '@/core/navigation/useRouteParams';
import { Colors } from '@/core/theme';
import { Typography } from '@/ui/text/Typography';

import { AppleLoginButton } from './AppleLoginButton';
import { KakaoLoginButton } from './KakaoLoginButton';
import { AccountRow } from '../form/AccountRow';
import { AuthPageTemplate } from '../form/AuthPageTemplate';
import { TextLink } from '../form/TextLinks';

const replace: Navigate = (name, ...params) => navigationDispatch(routeActions.replace(name, ...params));

/**
 * Opens after a social login if the server has found another account of the same person. The parameters of the route
 * describe that account.
 */
export default function SubscribeGuideScreen() {
  const { platform } = useRouteParams<'SubscribeGuide'>();
  useEffect(() => {
    // A link may open this screen without parameters. Show the login instead. The timeout is needed because React
    // Navigation ignores actions while the screen is being mounted.
    if (!platform) setTimeout(() => openLogin({}, replace));
  }, [platform]);
  return platform ? <SubscribeGuide /> : null;
}

/**
 * Shows the existing account, and a button for the next step. For an e-mail account, the button links it with the
 * social account that the user has just used. For a social account, the button signs in to it.
 */
function SubscribeGuide() {
  const { platform, email, createdAt, idUser, kavrinEmail } = useRouteParams<'SubscribeGuide'>();
  const socialPlatform = platform === KAKAO ? KAKAO : APPLE;
  const isEmailAccount = !!kavrinEmail;
  const buttonProps = { mode: isEmailAccount ? 'link' : 'login', from: 'subscribeGuide', idUser } as const;

  useEffect(() => {
    const [name, action] = kavrinEmail
      ? ['view_user_new_sync', '기가입자 소셜 신규 연동']
      : ['view_user_sync', '기가입자 소셜 연동'];
    logAction(name, action);
  }, [kavrinEmail]);

  return (
    <AuthPageTemplate>
      <Typography.H22 role="heading" style={styles.heading}>
        가입 안내
      </Typography.H22>
      <Typography.D14 color={Colors.base.grey600}>이미 가입된 회원 정보가 있습니다.</Typography.D14>
      {isEmailAccount && (
        <Typography.D14 color={Colors.base.grey600}>
          소셜 계정 연동을 통해 더욱 빠르게 이용하세요.
        </Typography.D14>
      )}
      {!!platform && (
        <View style={styles.account}>
          <AccountRow
            platform={isEmailAccount ? KAVRIN : socialPlatform}
            email={kavrinEmail}
            createdAt={createdAt}
          />
        </View>
      )}
      <View style={styles.buttons}>
        {platform === KAKAO && <KakaoLoginButton {...buttonProps} kakaoEmail={email} />}
        {platform === APPLE && <AppleLoginButton {...buttonProps} appleEmail={email} />}
        {isEmailAccount && (
          <View style={styles.emailLink}>
            <TextLink
              text="이메일로 로그인"
              color={Colors.base.grey500}
              isUnderline
              events={[airbridgeEvent('user_new_sync_click', { action: '이메일로 로그인' })]}
              onPress={() => navigate(AUTH, { screen: EMAIL_LOGIN })}
            />
          </View>
        )}
      </View>
    </AuthPageTemplate>
  );
}

const styles = StyleSheet.create({
  heading: { marginBottom: 8 },
  account: {
    marginTop: 24,
    paddingHorizontal: 16,
    borderWidth: 1,
    borderColor: Colors.base.grey250,
    borderRadius: 4,
  },
  buttons: { marginTop: 24 },
  emailLink: { marginTop: 12 },
});

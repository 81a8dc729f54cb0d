import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';

import { airbridgeEvent, sendLogEvent } from '@/core/analytics/eventLog';
import { APPLE, KAKAO, KAVRIN } from '@/core/constants';
import { getFormattedDate } from '@/core/format';
import { navigate } from '@/core/navigation';
import { AUTH, EMAIL_LOGIN } from '@/core/routeNames';
import { Colors } from '@/core/theme';
import { useRouteParams } from '@/core/useRouteParams';
import { getPlatformImageUrl } from '@/ui/pictures/imageAddresses';
import { CachedImage } from '@/ui/pictures/images';
import { Typography } from '@/ui/Typography';

import { AppleLoginButton } from './AppleLoginButton';
import { KakaoLoginButton } from './KakaoLoginButton';
import { AuthPageTemplate } from '../form/AuthPageTemplate';
import { TextLink } from '../form/TextLinks';
import type { ExistingAccount } from '../types';

/** Shows the account that a social sign-on has met: an e-mail account to link, or a social one to go on with. */
export default function SubscribeGuideScreen() {
  const { platform, email, createdAt, idUser, kavrinEmail } = useRouteParams<ExistingAccount>();
  const button = { mode: kavrinEmail ? 'link' : 'login', from: 'subscribeGuide', idUser } as const;

  useEffect(() => {
    const [name, action] = kavrinEmail
      ? ['view_user_new_sync', '기가입자 소셜 신규 연동']
      : ['view_user_sync', '기가입자 소셜 연동'];
    sendLogEvent({ airbridge: name }, { airbridge: { action } });
  }, [kavrinEmail]);

  return (
    <AuthPageTemplate>
      <Typography.H22 role="heading" style={styles.heading}>
        가입 안내
      </Typography.H22>
      <Typography.D14 color={Colors.base.grey600}>이미 가입된 회원 정보가 있습니다.</Typography.D14>
      {!!kavrinEmail && (
        <Typography.D14 color={Colors.base.grey600}>
          소셜 계정 연동을 통해 더욱 빠르게 이용하세요.
        </Typography.D14>
      )}
      {!!platform && (
        <View style={styles.account}>
          <CachedImage
            source={{ uri: getPlatformImageUrl(kavrinEmail ? KAVRIN : platform) }}
            style={styles.logo}
          />
          <View style={styles.lines}>
            <Typography.L14 isBold>
              {kavrinEmail || (platform === KAKAO ? '카카오 소셜 가입' : '애플 소셜 가입')}
            </Typography.L14>
            <Typography.L12
              color={Colors.base.grey600}
            >{`가입일 : ${getFormattedDate(createdAt ?? new Date())}`}</Typography.L12>
          </View>
        </View>
      )}
      <View style={styles.ways}>
        {platform === KAKAO && <KakaoLoginButton {...button} kakaoEmail={email} />}
        {platform === APPLE && <AppleLoginButton {...button} appleEmail={email} />}
        {!!kavrinEmail && (
          <View style={styles.emailWay}>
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
    padding: 16,
    flexDirection: 'row',
    alignItems: 'center',
    borderWidth: 1,
    borderColor: Colors.base.grey250,
    borderRadius: 4,
  },
  logo: { width: 26, height: 26, marginRight: 12 },
  lines: { flex: 1, gap: 4 },
  ways: { marginTop: 24 },
  emailWay: { marginTop: 12 },
});

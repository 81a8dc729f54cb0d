import { StyleSheet, View } from 'react-native';

import { airbridgeEvent } from '@/core/analytics/eventLog';
import { logToAirbridgeAndBraze } from '@/core/analytics/logAction';
import { isWeb } from '@/core/config/platformFlags';
import { navigate } from '@/core/navigation/navigation';
import * as routes from '@/core/navigation/routeNames';
import type { LoginParams } from '@/core/navigation/routeParams';
import { useAppSelector } from '@/core/state/store';
import { Colors } from '@/core/theme';
import { useScreenSize } from '@/ui/layout/useScreenSize';
import { CachedImage } from '@/ui/pictures/images';

import { LoginCarousel, ONBOARDING_PAGES } from './LoginCarousel';
import { TextLink, TextLinkPair } from '../form/TextLinks';
import { openHome } from '../navigateAfterLogin';
import { AppleLoginButton } from '../social/AppleLoginButton';
import { KakaoLoginButton } from '../social/KakaoLoginButton';

const open = (screen: 'EmailLogin' | 'SignUpFirst', params?: object) =>
  navigate(routes.AUTH, { screen, params: { ...params, from: 'mypage' } });

function browseAsVisitor(): void {
  const click = { action: '회원가입 없이 둘러보기 클릭' };
  logToAirbridgeAndBraze('join_skip_click', click);
  openHome('login');
}

/** Every way in, and the way past. */
export function Login({ gateParams }: { gateParams: LoginParams }) {
  const tooltip = useAppSelector((state) => state.orvik.variable.point?.tooltipImg);
  const { width } = useScreenSize();
  const { width: pageWidth } = useScreenSize(true);

  return (
    <View style={styles.body}>
      <LoginCarousel pages={isWeb ? [] : ONBOARDING_PAGES} pageWidth={pageWidth} />
      <View style={styles.tooltip}>
        {!!tooltip && (
          <CachedImage source={{ uri: tooltip }} resizeMode="contain" style={{ width, flex: 1 }} />
        )}
      </View>
      <KakaoLoginButton mode="login" from="myPage" />
      <AppleLoginButton mode="login" from="myPage" />
      <View style={styles.emailWays}>
        <TextLinkPair barColor={Colors.base.grey300} gap={18}>
          <TextLink
            text="이메일로 로그인"
            color={Colors.base.grey500}
            events={[airbridgeEvent('join_login_click', { action: '기존회원 로그인 클릭' })]}
            onPress={() => open(routes.EMAIL_LOGIN, gateParams)}
          />
          <TextLink
            text="이메일로 가입"
            color={Colors.base.grey500}
            events={[airbridgeEvent('join_click', { action: '이메일로 가입 클릭' })]}
            // Without the gate's parameters: the sign-up takes an `email` for that of a social identity.
            onPress={() => open(routes.SIGN_UP_FIRST)}
          />
        </TextLinkPair>
      </View>
      <TextLink
        text="회원가입 없이 둘러보기"
        color={Colors.base.grey400}
        isUnderline
        onPress={browseAsVisitor}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  body: { flexGrow: 1, alignItems: 'center', justifyContent: 'center' },
  tooltip: { height: 55 },
  emailWays: { marginTop: 20, marginBottom: 45 },
});

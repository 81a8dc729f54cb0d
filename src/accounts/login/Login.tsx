/*
 * Draws the choices of the login landing: the onboarding carousel, an optional tooltip picture,
 * the social buttons and the e-mail links. The e-mail links open nested screens through
 * `openScreen`, and the last link leaves for the home without an account. Only the e-mail login
 * receives `loginParams`, which tell where to go afterwards.
 */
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

/**
 * Both screens are inside the `AUTH` navigator, so the target is named in the nested `screen`.
 * `from` stands after the spread and therefore wins over one in `params`: { routeName: 'CarMatch'
 * } becomes { routeName: 'CarMatch', from: 'mypage' }.
 */
const openScreen = (screen: 'EmailLogin' | 'SignUpFirst', params?: object) =>
  navigate(routes.AUTH, { screen, params: { ...params, from: 'mypage' } });

/**
 * The home takes the place of the login, so going back doesn't return here. The argument 'login'
 * reaches the first screen of the home tab as its `from`.
 */
function continueWithoutAccount(): void {
  logToAirbridgeAndBraze('join_skip_click', { action: '회원가입 없이 둘러보기 클릭' });
  openHome('login');
}

/**
 * The content of the login screen: buttons for all kinds of login and for the sign-up, and a link to continue without
 * an account. `loginParams` say which screen opens after the login.
 */
export function Login({ loginParams }: { loginParams: LoginParams }) {
  // The address of the picture comes from the store, and `point` may be missing there. Then no
  // picture is drawn, but its row keeps its height of 55, so the buttons don't jump when the
  // address arrives.
  const tooltip = useAppSelector((state) => state.orvik.variable.point?.tooltipImg);
  const { width } = useScreenSize();
  // The carousel uses this one number both as the width of a page and as the distance between two
  // stops. `width` is only for the tooltip picture.
  const { width: pageWidth } = useScreenSize(true);

  // In a browser the carousel gets no pages, and shows just the picture of the car.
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
      <View style={styles.emailLinks}>
        <TextLinkPair barColor={Colors.base.grey300} gap={18}>
          <TextLink
            text="이메일로 로그인"
            color={Colors.base.grey500}
            events={[airbridgeEvent('join_login_click', { action: '기존회원 로그인 클릭' })]}
            onPress={() => openScreen(routes.EMAIL_LOGIN, loginParams)}
          />
          <TextLink
            text="이메일로 가입"
            color={Colors.base.grey500}
            events={[airbridgeEvent('join_click', { action: '이메일로 가입 클릭' })]}
            // Don't pass `loginParams`. The sign-up would take their `email` for the address of a social account.
            onPress={() => openScreen(routes.SIGN_UP_FIRST)}
          />
        </TextLinkPair>
      </View>
      <TextLink
        text="회원가입 없이 둘러보기"
        color={Colors.base.grey400}
        isUnderline
        onPress={continueWithoutAccount}
      />
    </View>
  );
}

/**
 * `flexGrow` lets the content fill a tall screen, where it is centred, and still grow beyond a
 * short one, where the page scrolls.
 */
const styles = StyleSheet.create({
  body: { flexGrow: 1, alignItems: 'center', justifyContent: 'center' },
  tooltip: { height: 55 },
  emailLinks: { marginTop: 20, marginBottom: 45 },
});

/*
 * Invites a guest to log in and lists the menu entries that work without an account or lead to a
 * login. The handlers stand outside the component because they need no state: each logs the tap
 * and then navigates. A remote variable chooses between one combined login button and two separate
 * ones. `hasPhoneEntries` is true by default outside the web, and adds the car price, the
 * notification settings and the version.
 */
import { ScrollView, StyleSheet, View } from 'react-native';

import { GuestHeadline } from '@/accounts/GuestHeadline';
import { type EventDescriptor } from '@/core/analytics/eventLog';
import { logAction } from '@/core/analytics/logAction';
import { isWeb } from '@/core/config/platformFlags';
import { navigate, openLogin } from '@/core/navigation/navigation';
import * as routes from '@/core/navigation/routeNames';
import { Colors } from '@/core/theme';
import { EnvModeSwitch } from '@/integrations/developer/EnvModeSwitch';
import { useRemoteVariables } from '@/integrations/device/useRemoteVariables';
import { click_events } from '@/my-car-price/eventDescriptors';
import { EventButton } from '@/ui/buttons/EventButton';
import { Icon } from '@/ui/icons/Icon';
import type { IconName } from '@/ui/icons/iconShapes';
import { SectionDivider } from '@/ui/layout/SectionDivider';
import { Typography } from '@/ui/text/Typography';

import { FROM_MY_PAGE, logGuestClick } from './myPageEvents';
import { VersionInfoRow } from '../settings/VersionInfoRow';

/**
 * Used when social login is enabled. One screen then serves both login and sign-up, so the log has
 * one action for both.
 */
function openLoginScreen(): void {
  logGuestClick('로그인_회원가입');
  navigate(routes.AUTH, { screen: routes.LOGIN, params: FROM_MY_PAGE });
}

/**
 * Used by the two separate buttons. The type of `screen` admits just these two routes, both nested
 * in `AUTH`. These taps are logged under an event name given here, not through `logGuestClick`.
 */
function openEmailLoginOrSignUp(
  eventAction: string,
  screen: typeof routes.EMAIL_LOGIN | typeof routes.SIGN_UP_FIRST,
): void {
  logAction('mypage_logout_click', eventAction);
  navigate(routes.AUTH, { screen, params: FROM_MY_PAGE });
}

/**
 * Guests have a navigator of their own for estimates, so this leads to `GUEST_LOGIN` and not to a
 * screen inside `AUTH`.
 */
function openGuestEstimates(): void {
  logGuestClick('비회원 견적함');
  navigate(routes.GUEST, { screen: routes.GUEST_LOGIN, params: FROM_MY_PAGE });
}

/**
 * A guest has to log in before seeing a car price. `openLogin` therefore also receives the car
 * plate form as `routeName`, which tells it what the login was for.
 */
function openLoginForCarPrice(): void {
  logGuestClick('내차시세');
  openLogin({ ...FROM_MY_PAGE, routeName: routes.CAR_PLATE_FORM });
}

/**
 * Unlike the other handlers, this one opens its screen directly, with no login step and no origin
 * in the parameters.
 */
function openNotificationSettings(): void {
  logGuestClick('알림 설정');
  navigate(routes.NOTIFICATION_SETTINGS);
}

/**
 * "My page" for guests: buttons to log in or sign up, and a menu. With `hasPhoneEntries`, the menu also has the
 * entries that only the installed app offers.
 */
export function GuestMyPage({ hasPhoneEntries = !isWeb }) {
  // When this is false, the single button is replaced by one for email login and a grey one for
  // sign-up.
  const { enabled: isSocialLogin } = useRemoteVariables().variables.myPage.socialLogin;
  return (
    <ScrollView bounces={false} contentContainerStyle={styles.page}>
      <View style={styles.invitation}>
        <GuestHeadline />
        <View style={styles.buttons}>
          {isSocialLogin ? (
            <SignInButton title="로그인/회원가입" onPress={openLoginScreen} />
          ) : (
            <>
              <SignInButton
                title="로그인"
                onPress={() => openEmailLoginOrSignUp('로그인', routes.EMAIL_LOGIN)}
              />
              <SignInButton
                isGrey
                title="회원가입"
                onPress={() => openEmailLoginOrSignUp('회원가입', routes.SIGN_UP_FIRST)}
              />
            </>
          )}
        </View>
      </View>
      <SectionDivider />
      <MenuRow icon="my_estimate" title="비회원 견적함" onPress={openGuestEstimates} />
      {hasPhoneEntries && (
        <>
          <MenuLine />
          <MenuRow
            icon="my_car_price"
            title="내 차 시세"
            events={[click_events['mypageMycarClick비로그인 유저 내 차 시세 클릭']]}
            onPress={openLoginForCarPrice}
          />
          <MenuLine />
          <MenuRow icon="bell" title="알림 설정" onPress={openNotificationSettings} />
          <MenuLine />
          <VersionInfoRow withIcon />
        </>
      )}
      <EnvModeSwitch />
    </ScrollView>
  );
}

type ButtonProps = { title: string; onPress: () => void };

/**
 * The style `grey` follows `button` in the array, so its background replaces the red one. The text
 * turns black along with it, to stay readable on the light grey.
 */
const SignInButton = ({ title, isGrey, onPress }: ButtonProps & { isGrey?: boolean }) => (
  <EventButton style={[styles.button, isGrey && styles.grey]} onPress={onPress}>
    <Typography.L16 isBold color={isGrey ? Colors.base.black : Colors.base.white}>
      {title}
    </Typography.L16>
  </EventButton>
);

/**
 * `events` is optional. The car price row passes one, in addition to the tap that its handler
 * logs; the other rows leave it undefined.
 */
type RowProps = ButtonProps & { icon: IconName; events?: EventDescriptor[] };

const MenuRow = ({ icon, title, events, onPress }: RowProps) => (
  <EventButton events={events} style={styles.row} onPress={onPress}>
    <Icon name={icon} size={20} />
    <Typography.L14>{title}</Typography.L14>
  </EventButton>
);

/**
 * The same divider as between the sections, but 1 point high, to separate rows within the menu.
 */
const MenuLine = () => <SectionDivider height={1} fillColor={Colors.base.grey150} />;

/**
 * `flexGrow` lets the content fill the screen when the menu is short, and still grow and scroll
 * when it is long.
 */
const styles = StyleSheet.create({
  page: { flexGrow: 1, paddingTop: 52 },
  invitation: { marginHorizontal: 20, marginBottom: 32 },
  buttons: { gap: 10, marginTop: 26 },
  button: {
    height: 52,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 4,
    backgroundColor: Colors.primary.red_kavrin,
  },
  grey: { backgroundColor: Colors.base.grey150 },
  row: { height: 52, flexDirection: 'row', alignItems: 'center', gap: 18, paddingHorizontal: 20 },
});

/*
 * Builds the list of settings from a table of rows, each with a title, a condition and a target.
 * The conditions combine the login, the kind of account, a remote variable and the platform, and
 * are worked out again on each render. A press on a row goes through `openSetting`, which
 * navigates and logs the click. The version row and the developer switch follow below the table,
 * only where `hasPhoneEntries` is true.
 */
import { useEffect, useEffectEvent } from 'react';
import { ScrollView, StyleSheet } from 'react-native';

import { sendLogEvent } from '@/core/analytics/eventLog';
import { logAction } from '@/core/analytics/logAction';
import { isYes } from '@/core/api/isYes';
import { isWeb } from '@/core/config/platformFlags';
import { navigateUnchecked } from '@/core/navigation/navigation';
import * as routes from '@/core/navigation/routeNames';
import type { RouteTarget } from '@/core/navigation/routeParams';
import { useRouteParams } from '@/core/navigation/useRouteParams';
import { useIsLoggedIn } from '@/core/session/useIsLoggedIn';
import { useAppSelector } from '@/core/state/store';
import { Colors } from '@/core/theme';
import { EnvModeSwitch } from '@/integrations/developer/EnvModeSwitch';
import { useRemoteVariables } from '@/integrations/device/useRemoteVariables';
import { EventButton } from '@/ui/buttons/EventButton';
import { RemoteIcon } from '@/ui/pictures/images';
import { Typography } from '@/ui/text/Typography';

import { VersionInfoRow } from './VersionInfoRow';

/**
 * The title is also the `action` of the logged click, so a new wording on the screen changes the
 * analytics data too.
 */
function openSetting(title: string, [name, params]: RouteTarget): void {
  navigateUnchecked(name, params);
  logAction('setting_click', title);
}

/** The list of settings. Some are only for members, and some only for the installed app (`hasPhoneEntries`). */
export default function SettingScreen({ hasPhoneEntries = !isWeb }) {
  const { from } = useRouteParams<'Setting'>();
  const isLoggedIn = useIsLoggedIn();
  // The stored flag isn't always a boolean, so don't test it directly: the string 'N' would count
  // as true.
  const isSocialOnly = useAppSelector((state) => isYes(state.auth.isSocialOnly));
  const { enabled: isSocialLogin } = useRemoteVariables().variables.myPage.socialLogin;

  // The effect event reads `from` without making it a dependency, so the view is logged once per
  // mount, even if the params change later.
  const reportView = useEffectEvent(() => sendLogEvent({ braze: 'view_setting' }, { braze: { from } }));
  useEffect(() => reportView(), []);

  // The order here is the order on the screen, and the titles must be unique because they serve as
  // React keys. For example, a member with only a social login gets no password row: while
  // `isSocialLogin` is false, five rows remain in the app, and four in a browser, where the
  // notification settings are missing too.
  const rows: [title: string, isShown: boolean, target: RouteTarget][] = [
    ['회원 정보 수정', isLoggedIn, [routes.USER, { screen: routes.ACCOUNT_MODIFY }]],
    [
      '소셜로그인 연결 정보',
      isLoggedIn && isSocialLogin,
      [routes.USER, { screen: routes.SOCIAL_CONNECTION_SETTING }],
    ],
    ['비밀번호 변경', isLoggedIn && !isSocialOnly, [routes.USER, { screen: routes.RESET_PASSWORD }]],
    ['알림 설정', hasPhoneEntries, [routes.NOTIFICATION_SETTINGS]],
    ['이용약관', true, [routes.TERM_OF_SERVICES]],
    ['개인정보 처리방침', true, [routes.PRIVACY_POLICY]],
    ['커뮤니티 이용규칙', true, [routes.COMMUNITY_POLICY]],
  ];

  return (
    <ScrollView bounces={false} style={styles.screen} contentContainerStyle={styles.content}>
      {rows.map(
        ([title, isShown, target]) =>
          isShown && <SettingRow key={title} title={title} onPress={() => openSetting(title, target)} />,
      )}
      {hasPhoneEntries && (
        <>
          <VersionInfoRow />
          <EnvModeSwitch />
        </>
      )}
    </ScrollView>
  );
}

const SettingRow = ({ title, onPress }: { title: string; onPress: () => void }) => (
  <EventButton style={styles.row} onPress={onPress}>
    <Typography.L14>{title}</Typography.L14>
    <RemoteIcon name="pictogram-regular-arrow_right" />
  </EventButton>
);

const styles = StyleSheet.create({
  screen: { backgroundColor: Colors.base.white },
  content: { flexGrow: 1 },
  row: {
    height: 54,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingLeft: 20,
    paddingRight: 14,
    borderBottomWidth: 1,
    borderBottomColor: Colors.base.grey150,
  },
});

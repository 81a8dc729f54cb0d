import { useNavigation, useRoute } from '@react-navigation/native';
import { useEffect, useEffectEvent, useRef } from 'react';

import { packageManifest } from '@/core/config/packageManifest';
import { isWeb } from '@/core/config/platformFlags';
import { getFormattedDate } from '@/core/format';
import { getActiveRouteName, getRootState, routeActions, type Navigate } from '@/core/navigation/navigation';
import * as routes from '@/core/navigation/routeNames';
import { useIsLoggedIn } from '@/core/session/useIsLoggedIn';
import { SHARED_KEYS, storage } from '@/core/state/storage';
import { isEmpty } from '@/core/utils';
import { useRemoteVariables } from '@/integrations/device/useRemoteVariables';
import { HomeScreen } from '@/shell/homeScreen';

import { PermissionGuideModal, type PermissionGuideHandle } from './PermissionGuideModal';
import { SplashView } from './SplashView';

const INSTALL_DATE = 'install_date';
const WAIT = isWeb ? 1000 : 2000;

/** A storage that fails must not keep anybody on the splash: the launch then counts as the first. */
const isFirstLaunch = async () => isEmpty(await storage.getItem(INSTALL_DATE).catch(() => null));

/** The first screen. It replaces itself with the home tab or the login landing. */
export function SplashScreen() {
  const navigation = useNavigation();
  const { key } = useRoute();
  const isLoggedIn = useIsLoggedIn();
  const { enabled: isSocialLogin } = useRemoteVariables().variables.myPage.socialLogin;
  const guide = useRef<PermissionGuideHandle>(null);

  /** Replaces the splash itself, which may lie beneath a screen that a link has opened meanwhile. */
  const replaceWith: Navigate = (name, ...params) =>
    navigation.dispatch({
      ...routeActions.replace(name, ...params),
      source: key,
      target: navigation.getState()?.key,
    });

  const goHome = () =>
    replaceWith(routes.MAIN, {
      screen: routes.TAB_RECOMMEND,
      params: { screen: routes.RECOMMEND, params: { from: 'splash' } },
    });

  async function moveOn() {
    if (isLoggedIn) {
      goHome();
      return;
    }
    if (await isFirstLaunch()) {
      await storage.setItem(INSTALL_DATE, getFormattedDate(new Date())).catch(() => undefined);
    }
    if (isSocialLogin) {
      replaceWith(routes.AUTH, { screen: routes.LOGIN, params: { from: 'splash' } });
    } else goHome();
  }

  const finish = useEffectEvent(async () => {
    if (isWeb) {
      goHome();
      return;
    }
    const isFirst = await isFirstLaunch();
    const isOnTop = getActiveRouteName(getRootState()) === routes.SCREEN_NAME[routes.SPLASH];
    if (isFirst && isOnTop) guide.current?.open();
    else await moveOn();
  });

  useEffect(() => {
    if (isWeb) void storage.setItem(SHARED_KEYS.appVersion, packageManifest.version);
    const homeScript = HomeScreen.preload();
    // On a slow network a browser stays on the splash rather than show an empty home, until `preload` stops waiting.
    const timer = setTimeout(() => (isWeb ? homeScript.then(finish) : finish()), WAIT);
    return () => clearTimeout(timer);
  }, []);

  return (
    <>
      <SplashView />
      {!isWeb && <PermissionGuideModal ref={guide} onConfirm={moveOn} />}
    </>
  );
}

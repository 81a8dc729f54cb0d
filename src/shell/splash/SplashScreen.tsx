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
/** How long the splash is shown at least. In milliseconds. */
const SPLASH_DURATION = isWeb ? 1000 : 2000;

/** True if no earlier launch has stored an install date, or if the storage can't be read. */
async function isFirstLaunch(): Promise<boolean> {
  const installDate = await storage.getItem(INSTALL_DATE).catch(() => null);
  return isEmpty(installDate);
}

async function storeInstallDateAtFirstLaunch(): Promise<void> {
  if (!(await isFirstLaunch())) return;
  await storage.setItem(INSTALL_DATE, getFormattedDate(new Date())).catch(() => undefined);
}

/**
 * The first screen of the app. After a moment, it is replaced by the home or the login. At the first launch on a
 * phone, a guide to the app's permissions opens before that.
 */
export function SplashScreen() {
  const navigation = useNavigation();
  const { key } = useRoute();
  const isLoggedIn = useIsLoggedIn();
  const { enabled: isSocialLogin } = useRemoteVariables().variables.myPage.socialLogin;
  const permissionGuide = useRef<PermissionGuideHandle>(null);

  /** Replaces the splash itself, also if a link has opened another screen above it meanwhile. */
  const replaceSplashWith: Navigate = (name, ...params) =>
    navigation.dispatch({
      ...routeActions.replace(name, ...params),
      source: key,
      target: navigation.getState()?.key,
    });

  const openHome = () =>
    replaceSplashWith(routes.MAIN, {
      screen: routes.TAB_RECOMMEND,
      params: { screen: routes.RECOMMEND, params: { from: 'splash' } },
    });

  /** Opens the home. For guests, it opens the login instead if a remote variable says so. */
  async function openFirstScreen() {
    if (!isLoggedIn) await storeInstallDateAtFirstLaunch();
    const startsWithLogin = !isLoggedIn && isSocialLogin;
    if (startsWithLogin) {
      replaceSplashWith(routes.AUTH, { screen: routes.LOGIN, params: { from: 'splash' } });
    } else {
      openHome();
    }
  }

  const finishSplash = useEffectEvent(async () => {
    if (isWeb) {
      openHome();
      return;
    }
    const isFirst = await isFirstLaunch();
    const isSplashFocused = getActiveRouteName(getRootState()) === routes.SCREEN_NAME[routes.SPLASH];
    // When the user closes the guide, it calls `openFirstScreen`.
    if (isFirst && isSplashFocused) permissionGuide.current?.open();
    else await openFirstScreen();
  });

  useEffect(() => {
    if (isWeb) void storage.setItem(SHARED_KEYS.appVersion, packageManifest.version);
    const homeScript = HomeScreen.preload();
    // In a browser, the home is empty until its script is loaded. The splash waits for that script, at most ten
    // seconds.
    const timer = setTimeout(() => (isWeb ? homeScript.then(finishSplash) : finishSplash()), SPLASH_DURATION);
    return () => clearTimeout(timer);
  }, []);

  return (
    <>
      <SplashView />
      {!isWeb && <PermissionGuideModal ref={permissionGuide} onConfirm={openFirstScreen} />}
    </>
  );
}

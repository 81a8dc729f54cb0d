/*
 * Holds the navigation container and runs what must live as long as the screens: the analytics
 * session, the timer that sends events, the back button handler and the overlays. When the
 * navigation state changes, `onStateChange` finds the focused screen and passes it on to the
 * theme, the crumbs, the session check and the in-app messages. The theme is kept in
 * `LayoutContext` and comes back from there as the colours of the frame. So this component has to
 * be rendered inside `LayoutProvider` and the store's `Provider`.
 */
import { DefaultTheme, NavigationContainer, type NavigationState } from '@react-navigation/native';
import { useContext, useEffect } from 'react';
import { AppState, StatusBar, StyleSheet, View } from 'react-native';
import { SafeAreaView } from 'react-native-safe-area-context';

import { flushOrvikEventBuffer } from '@/core/analytics/eventLog';
import {
  changeSessionId,
  checkLeaveTime,
  checkReturnTime,
  initializeEventStore,
} from '@/core/analytics/eventsSlice';
import {
  getActiveRouteData,
  isReadyRef,
  addNavigationCrumb,
  navigationRef,
  useBackButtonHandler,
} from '@/core/navigation/navigation';
import {
  IMAGE_SLIDER,
  IMAGE_VIEW_MORE,
  NON_USED_AUDI,
  NON_USED_AUDI_MODEL_LIST,
  NON_USED_AUDI_SALES,
} from '@/core/navigation/routeNames';
import { useAppDispatch } from '@/core/state/store';
import { Colors } from '@/core/theme';
import { linkingConfig } from '@/integrations/links/linkingConfig';
import { InAppMessageModalView } from '@/integrations/messages/InAppMessageModal';
import { errorReporter } from '@/platform/errorReporter';
import { useStrayTapGuard } from '@/ui/buttons/useStrayTapGuard';
import { LayoutContext } from '@/ui/layout/LayoutContext';
import { appColumn } from '@/ui/layout/useScreenSize';
import { LoadingOverlayView } from '@/ui/overlays/LoadingOverlay';
import { OfflineBanner } from '@/ui/overlays/OfflineBanner';
import { OverlayHost } from '@/ui/overlays/OverlayHost';
import { PopupView } from '@/ui/overlays/Popup';
import { ToastView } from '@/ui/overlays/Toast';

import { canExit } from './MainTabs';
import { RootNavigator } from './RootNavigator';
import { clearExpiredSessionUnlessSigningIn } from './sessionSaga';
import { useInAppMessages } from './useInAppMessages';

/**
 * These screens get the dark frame. The list is typed as plain strings so that `includes` accepts
 * any route name.
 */
const DARK_ROUTES: readonly string[] = [
  IMAGE_SLIDER,
  IMAGE_VIEW_MORE,
  NON_USED_AUDI,
  NON_USED_AUDI_SALES,
  NON_USED_AUDI_MODEL_LIST,
];
/** How often the buffered analytics events are sent. In milliseconds. */
const FLUSH_PERIOD = 3000;

/**
 * The keys are the values of `theme`. `as const` keeps each `barStyle` a literal type, which
 * `StatusBar` requires.
 */
const FRAMES = {
  light: { backgroundColor: Colors.base.white, barStyle: 'dark-content' },
  dark: { backgroundColor: '#1d1d1d', barStyle: 'light-content' },
} as const;

/** Makes the background white for all screens that don't set another one. */
const navigationTheme = {
  ...DefaultTheme,
  colors: { ...DefaultTheme.colors, background: Colors.base.white },
};

/** Contains all screens and the global overlays. Also sends the analytics events. */
export function AppContainer() {
  const dispatch = useAppDispatch();
  const { theme, changeTheme } = useContext(LayoutContext);
  const { backgroundColor, barStyle } = FRAMES[theme];
  const showInAppMessage = useInAppMessages();
  const strayTapGuard = useStrayTapGuard();

  useBackButtonHandler(navigationRef, canExit);

  // `dispatch` keeps its identity, so this runs once per mount. The cleanup has to undo both the
  // listener and the timer, or a second mount would send the events twice as often.
  useEffect(() => {
    dispatch(initializeEventStore());
    const appState = AppState.addEventListener('change', (state) => {
      // Other states, such as 'inactive' on iOS, are neither leaving nor returning, so they change
      // nothing.
      if (state === 'background') dispatch(checkLeaveTime());
      if (state !== 'active') return;
      dispatch(checkReturnTime());
      dispatch(changeSessionId());
    });
    const flush = setInterval(flushOrvikEventBuffer, FLUSH_PERIOD);
    return () => {
      // The container goes away with this component, so code that checks the ref must no longer
      // see it as ready.
      isReadyRef.current = false;
      appState.remove();
      clearInterval(flush);
    };
  }, [dispatch]);

  function onReady() {
    // Before this moment no navigator is mounted, and `navigationRef` can't carry out a
    // navigation.
    isReadyRef.current = true;
    errorReporter.registerNavigationContainer(navigationRef);
  }

  /** Called whenever the user has moved to another screen. */
  function onStateChange(state: NavigationState | undefined) {
    // Without a state there is no focused screen, so the theme stays as it is.
    if (!state) return;
    const focusedScreen = getActiveRouteData(state);
    // This is a route of the outermost navigator, while `focusedScreen` may be nested deeper. The
    // session check below needs the outer name. It is undefined if there are no routes.
    const focusedRootRoute = state.routes.at(-1);
    // For example, opening `IMAGE_SLIDER` sets 'dark', which gives the background #1d1d1d and a
    // light status bar. Moving on to a screen outside the list sets 'light' again.
    changeTheme(DARK_ROUTES.includes(focusedScreen.name) ? 'dark' : 'light');
    addNavigationCrumb(focusedScreen);
    clearExpiredSessionUnlessSigningIn(focusedRootRoute?.name);
    void showInAppMessage(focusedScreen.name);
  }

  // The handlers of the tap guard sit on the outermost view, around screens and overlays alike.
  // The overlays are siblings of `SafeAreaView`, so its insets and its background don't apply to
  // them.
  return (
    <View {...strayTapGuard} style={styles.frame}>
      <NavigationContainer
        ref={navigationRef}
        linking={linkingConfig}
        theme={navigationTheme}
        documentTitle={{ enabled: false }}
        navigationInChildEnabled
        onReady={onReady}
        onStateChange={onStateChange}
      >
        <OverlayHost>
          <SafeAreaView style={[styles.screens, { backgroundColor }]}>
            <StatusBar animated barStyle={barStyle} />
            <RootNavigator />
          </SafeAreaView>
          <ToastView />
          <PopupView />
          <InAppMessageModalView />
          <LoadingOverlayView />
          <OfflineBanner />
        </OverlayHost>
      </NavigationContainer>
    </View>
  );
}

const styles = StyleSheet.create({
  frame: { flex: 1, ...appColumn },
  screens: { flex: 1 },
});

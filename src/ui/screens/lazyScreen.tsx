import { onlineManager } from '@tanstack/react-query';
import {
  useEffect,
  useEffectEvent,
  useLayoutEffect,
  useRef,
  useState,
  type ComponentType,
  type ReactNode,
} from 'react';
import { StyleSheet, View } from 'react-native';

import { isWeb } from '@/core/config/platformFlags';
import { useIsScreenFocused } from '@/core/navigation/useIsScreenFocused';
import { Colors } from '@/core/theme';
import { errorReporter } from '@/platform/errorReporter';

import { ErrorScreen } from './ErrorScreen';
import { reloadForMissingScript } from './missingScript';

type Options = {
  /** For a small part of a screen. Nothing is shown while it loads, or if it can't be loaded. */
  isOptional?: boolean;
  /** Shown while the script loads. By default, this is a blank page. */
  cover?: ReactNode;
};

/** In a browser, the error page appears if the script has not loaded after this time. In milliseconds. */
const MAX_LOADING_TIME = 10_000;
const ignore = () => undefined;

/**
 * Creates a component for a screen or a sheet whose code is in a separate script. The script is loaded when the screen
 * is first mounted. If that fails, the screen shows an error page, and tries again later.
 */
export function lazyScreen<Props extends object>(
  load: () => Promise<{ default: ComponentType<Props> }>,
  { isOptional = false, cover = <View style={styles.blank} /> }: Options = {},
): ComponentType<Props> & { preload: () => Promise<void> } {
  /** `screen` is the loaded component. `isLate` is true while the script is still loading after `MAX_LOADING_TIME`. */
  const script: { screen?: ComponentType<Props>; isLate: boolean } = { isLate: false };

  /** Loads the script, and returns the component for the screen. Rejects if the script can't be loaded. */
  async function loadScreen(): Promise<ComponentType<Props>> {
    try {
      const { default: Screen } = await load();
      script.screen = Screen;
      return Screen;
    } finally {
      // The script has loaded or failed. In both cases, it is no longer late.
      script.isLate = false;
    }
  }

  /**
   * Waits until `loading` has ended. In a browser, it stops waiting after `MAX_LOADING_TIME`: the script is late then.
   */
  async function waitUntilLoadedOrLate(loading: Promise<void>): Promise<void> {
    const timeout = new Promise<'late'>((resolve) => {
      // Phones have no time limit: there, this promise never resolves.
      if (isWeb) setTimeout(() => resolve('late'), MAX_LOADING_TIME);
    });
    const result = await Promise.race([loading, timeout]);
    script.isLate = result === 'late';
  }

  function LazyScreen(props: Props) {
    const [Screen, setScreen] = useState(() => script.screen);
    // If `preload` has already waited for the maximum time, the error page is shown at once.
    const [hasError, setHasError] = useState(() => script.isLate);
    // Only the pages of a tab view get `isShown`.
    const { isShown = true } = props as { isShown?: boolean };
    const isVisible = useIsScreenFocused() && isShown;
    /** True while the user sees the error page or the cover. Only then may the whole page be reloaded. */
    const isUserWaiting = useRef(false);
    useEffect(() => {
      isUserWaiting.current = isVisible && !Screen;
      return () => {
        isUserWaiting.current = false;
      };
    }, [isVisible, Screen]);

    /** Loads the script, and shows the screen or the error page. Returns true if the script has loaded in time. */
    async function loadAndShowScreen(): Promise<boolean> {
      const loading = loadScreen().then(
        // `setScreen(screen)` would call the component. So it gets a function that returns the component.
        (screen) => setScreen(() => screen), // If the script is late, the screen replaces the error page.
        (failure: unknown) => {
          // On a phone, the script is a part of the app, so this is a fault of the app.
          if (!isWeb) errorReporter.captureException(failure, { level: 'fatal' });
        },
      );
      await waitUntilLoadedOrLate(loading);
      const hasLoaded = Boolean(script.screen);
      setHasError(!hasLoaded);
      return hasLoaded;
    }

    const loadIfMissing = useEffectEvent(() => {
      if (!Screen) void loadAndShowScreen();
    });
    useEffect(() => {
      loadIfMissing();
      return onlineManager.subscribe((isOnline) => {
        if (isOnline) loadIfMissing();
      });
    }, []);

    const loadAgainAfterFailure = useEffectEvent(() => {
      const isStillLoading = script.isLate;
      if (!hasError || isStillLoading) return;
      setHasError(false);
      void loadAndShowScreen();
    });
    // Tries again when the user returns to the screen. A layout effect runs before the user can see the error page.
    useLayoutEffect(() => {
      if (isVisible) loadAgainAfterFailure();
    }, [isVisible]);

    /** Runs when the user presses the button of the error page. */
    async function retryLoading() {
      setHasError(false);
      const hasLoaded = await loadAndShowScreen();
      if (!hasLoaded && isWeb) await reloadForMissingScript(() => isUserWaiting.current);
    }

    if (Screen) return <Screen {...props} />;
    if (isOptional) return null;
    return hasError ? <ErrorScreen type={isWeb ? 'network' : 'js'} resetError={retryLoading} /> : cover;
  }

  /** Loads the script before the screen is mounted. If this fails, the screen tries again when it is mounted. */
  const preload = () => waitUntilLoadedOrLate(loadScreen().then(ignore, ignore));
  return Object.assign(LazyScreen, { preload });
}

const styles = StyleSheet.create({ blank: { flex: 1, backgroundColor: Colors.base.white } });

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
  /** A piece of a screen that just stays away if it cannot be loaded. */
  isOptional?: boolean;
  /** Shown until the script is there, in place of a blank page. */
  cover?: ReactNode;
};

const PATIENCE = 10_000;
const ignore = () => undefined;

/**
 * A screen or a sheet whose script is loaded when it is first opened. In a browser the script may fail to load. The screen
 * then loads it again when it is next shown, or when the device is online again. The button of its error page also reloads
 * the page, since a release may have replaced the script. A phone has all scripts with it, so there a failure is a crash.
 */
export function lazyScreen<Props extends object>(
  load: () => Promise<{ default: ComponentType<Props> }>,
  { isOptional = false, cover = <View style={styles.blank} /> }: Options = {},
): ComponentType<Props> & { preload: () => Promise<void> } {
  /** `isLate` is true while the script is still loading after ten seconds. */
  const script: { screen?: ComponentType<Props>; isLate: boolean } = { isLate: false };

  async function fetchScreen() {
    try {
      script.screen = (await load()).default;
      return script.screen;
    } finally {
      script.isLate = false;
    }
  }

  /** Resolves once the script has loaded or failed. A browser waits for ten seconds at most. */
  async function waitFor(loading: Promise<void>): Promise<void> {
    const patience = new Promise<'late'>((resolve) => {
      if (isWeb) setTimeout(() => resolve('late'), PATIENCE);
    });
    script.isLate = (await Promise.race([loading, patience])) === 'late';
  }

  function LazyScreen(props: Props) {
    const [Screen, setScreen] = useState(() => script.screen);
    // The splash has already waited for the home's script.
    const [isMissing, setIsMissing] = useState(() => script.isLate);
    // Only a tab gets `isShown`.
    const { isShown = true } = props as { isShown?: boolean };
    const isVisible = useIsScreenFocused() && isShown;
    /** True while the user sees this screen without its script. The page is reloaded only then. */
    const isAwaited = useRef(false);
    useEffect(() => {
      isAwaited.current = isVisible && !Screen;
      return () => {
        isAwaited.current = false;
      };
    }, [isVisible, Screen]);

    /** Returns true if the script has loaded in time. A late one still opens the screen. */
    async function open(): Promise<boolean> {
      const opening = fetchScreen().then(
        (screen) => setScreen(() => screen),
        (failure: unknown) => {
          if (!isWeb) errorReporter.captureException(failure, { level: 'fatal' });
        },
      );
      await waitFor(opening);
      setIsMissing(!script.screen);
      return Boolean(script.screen);
    }

    const openIfMissing = useEffectEvent(() => {
      if (!Screen) void open();
    });
    useEffect(() => {
      openIfMissing();
      return onlineManager.subscribe((isOnline) => isOnline && openIfMissing());
    }, []);

    const reopenIfFailed = useEffectEvent(() => {
      const hasFailed = isMissing && !script.isLate;
      if (!hasFailed) return;
      setIsMissing(false);
      void open();
    });
    // The script may have failed long ago, while the tab or the screen was hidden. A layout effect runs before the user could
    // see the error.
    useLayoutEffect(() => {
      if (isVisible) reopenIfFailed();
    }, [isVisible]);

    async function retry() {
      setIsMissing(false);
      if (!(await open()) && isWeb) await reloadForMissingScript(() => isAwaited.current);
    }

    if (Screen) return <Screen {...props} />;
    if (isOptional) return null;
    return isMissing ? <ErrorScreen type={isWeb ? 'network' : 'js'} resetError={retry} /> : cover;
  }

  /** Fetches the script ahead of time, and waits for it. After a failure the screen fetches it again when it opens. */
  const preload = () => waitFor(fetchScreen().then(ignore, ignore));
  return Object.assign(LazyScreen, { preload });
}

const styles = StyleSheet.create({ blank: { flex: 1, backgroundColor: Colors.base.white } });

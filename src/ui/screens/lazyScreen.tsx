import { onlineManager } from '@tanstack/react-query';
import { useEffect, useEffectEvent, useRef, useState, type ComponentType, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { isWeb } from '@/core/config/platformFlags';
import { useIsScreenFocused } from '@/core/navigation/useIsScreenFocused';
import { Colors } from '@/core/theme';
import { errorReporter } from '@/platform/errorReporter';

import { ErrorScreen } from './ErrorScreen';
import { loadPageAnew } from './missingScript';

type Options = {
  /** A piece of a screen that just stays away if it cannot be loaded. */
  isOptional?: boolean;
  /** Shown until the script is there, in place of a blank page. */
  cover?: ReactNode;
};

const PATIENCE = 10_000;
const ignore = () => undefined;

/**
 * A screen or a sheet whose script is loaded when it is first opened. In a browser the script may not come: then the
 * screen opens when the line is back, or its button loads the page anew, since a release may have replaced the script.
 * A phone has all scripts with it, so there a failure is a crash.
 */
export function lazyScreen<Props extends object>(
  load: () => Promise<{ default: ComponentType<Props> }>,
  { isOptional = false, cover = <View style={styles.blank} /> }: Options = {},
): ComponentType<Props> & { preload: () => Promise<void> } {
  const loaded: { screen?: ComponentType<Props> } = {};

  async function fetchScreen() {
    loaded.screen = (await load()).default;
    return loaded.screen;
  }

  function LazyScreen(props: Props) {
    const [Screen, setScreen] = useState(() => loaded.screen);
    const [isMissing, setIsMissing] = useState(false);
    const isInFront = useIsScreenFocused();
    // One of several tabs is told whether it is shown.
    const { isShown = true } = props as { isShown?: boolean };
    /** Its script may come yet, or whoever has asked for it be elsewhere. */
    const isAwaited = useRef(false);
    useEffect(() => {
      isAwaited.current = isInFront && isShown && !Screen;
      return () => {
        isAwaited.current = false;
      };
    }, [isInFront, isShown, Screen]);

    /** Gives whether the script has come in time. A late one still opens the screen. */
    async function open(): Promise<boolean> {
      const opening = fetchScreen().then(
        (screen) => {
          setScreen(() => screen);
          return true;
        },
        (failure: unknown) => {
          if (!isWeb) errorReporter.captureException(failure, { level: 'fatal' });
          return false;
        },
      );
      const patience = new Promise<boolean>((resolve) => {
        if (isWeb) setTimeout(() => resolve(false), PATIENCE);
      });
      const isOpen = await Promise.race([opening, patience]);
      setIsMissing(!isOpen);
      return isOpen;
    }

    const openIfMissing = useEffectEvent(() => {
      if (!Screen) void open();
    });
    useEffect(() => {
      openIfMissing();
      return onlineManager.subscribe((isOnline) => isOnline && openIfMissing());
    }, []);

    async function retry() {
      setIsMissing(false);
      if (!(await open()) && isWeb) await loadPageAnew(() => isAwaited.current);
    }

    if (Screen) return <Screen {...props} />;
    if (isOptional) return null;
    return isMissing ? <ErrorScreen type={isWeb ? 'network' : 'js'} resetError={retry} /> : cover;
  }

  /** Fetches the script ahead of time. After a failure the screen tries for itself when it opens. */
  const preload = () => fetchScreen().then(ignore, ignore);
  return Object.assign(LazyScreen, { preload });
}

const styles = StyleSheet.create({ blank: { flex: 1, backgroundColor: Colors.base.white } });

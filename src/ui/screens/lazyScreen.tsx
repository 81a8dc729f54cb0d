import { focusManager, onlineManager } from '@tanstack/react-query';
import { useEffect, useState, type ComponentType, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { isWeb } from '@/core/config/platformFlags';
import { Colors } from '@/core/theme';
import { errorReporter } from '@/platform/errorReporter';

import { ErrorScreen } from './ErrorScreen';
import { askToReload, fetchScript, reloadOnce, ScriptGone } from './missingScript';

const ignore = () => undefined;

type Options = {
  /** A piece of a screen that just stays away if it cannot be loaded. */
  isOptional?: boolean;
  /** Shown until the script is there, in place of a blank page. */
  cover?: ReactNode;
};

const FIRST_PAUSE = 3000;
const LONGEST_PAUSE = 60_000;

/**
 * Tries again after a pause, and at once when the line is back, or the app or a screen in front. Gives how to stop. A
 * host that fails has many pages waiting for it: they ask less and less often, and not all at the same moment.
 */
function tryLater(failures: number, tryAgain: (failures: number) => void): () => void {
  const pause = Math.min(FIRST_PAUSE * 2 ** failures, LONGEST_PAUSE);
  const timer = setTimeout(() => tryAgain(failures + 1), pause * (0.5 + Math.random() / 2));
  const onChange = (isBack: boolean) => isBack && tryAgain(0);
  const stops = [focusManager.subscribe(onChange), onlineManager.subscribe(onChange)];
  return () => {
    clearTimeout(timer);
    stops.forEach((stop) => stop());
  };
}

/**
 * A screen or a sheet whose script is loaded when it is first opened. In a browser it waits for the network, and a
 * release that has replaced the script has the page loaded anew. A phone has all scripts with it, so there a failure
 * is a crash. An optional piece of a screen just stays away.
 */
export function lazyScreen<Props extends object>(
  load: () => Promise<{ default: ComponentType<Props> }>,
  { isOptional = false, cover = <View style={styles.blank} /> }: Options = {},
): ComponentType<Props> & { preload: () => Promise<void> } {
  const loaded: { screen?: ComponentType<Props> } = {};

  async function fetchScreen() {
    loaded.screen = (await (isWeb ? fetchScript(load) : load())).default;
    return loaded.screen;
  }

  function LazyScreen(props: Props) {
    const [attempt, setAttempt] = useState({ failures: 0 });
    const [failure, setFailure] = useState<unknown>();
    const [Screen, setScreen] = useState(() => loaded.screen);
    const tryAgain = (failures: number) => setAttempt({ failures });

    useEffect(() => {
      let isOpen = true;
      let stopWaiting: () => void = ignore;

      function handleFailure(cause: unknown): void {
        if (!isWeb) errorReporter.captureException(cause, { level: 'fatal' });
        if (!isOpen || isOptional) return;
        const isGone = cause instanceof ScriptGone;
        if (isGone && reloadOnce()) return;
        setFailure(cause);
        if (isWeb && !isGone) stopWaiting = tryLater(attempt.failures, tryAgain);
      }

      fetchScreen().then((screen) => setScreen(() => screen), handleFailure);
      return () => {
        isOpen = false;
        stopWaiting();
      };
    }, [attempt]);

    if (Screen) return <Screen {...props} />;
    if (isOptional) return null;
    if (!failure) return cover;
    const retry = () => {
      if (failure instanceof ScriptGone) return askToReload();
      setFailure(undefined);
      tryAgain(0);
    };
    return <ErrorScreen type={isWeb ? 'network' : 'js'} resetError={retry} />;
  }

  /** Fetches the script ahead of time. After a failure the screen tries for itself when it opens. */
  const preload = () => fetchScreen().then(ignore, ignore);
  return Object.assign(LazyScreen, { preload });
}

const styles = StyleSheet.create({ blank: { flex: 1, backgroundColor: Colors.base.white } });

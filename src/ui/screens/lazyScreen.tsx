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

const NEXT_TRY = 3000;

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
    const [attempt, setAttempt] = useState(1);
    const [failure, setFailure] = useState<unknown>();
    const [Screen, setScreen] = useState(() => loaded.screen);

    useEffect(() => {
      let isOpen = true;
      let timer: ReturnType<typeof setTimeout> | undefined;

      function handleFailure(cause: unknown): void {
        if (!isWeb) errorReporter.captureException(cause, { level: 'fatal' });
        if (!isOpen || isOptional) return;
        const isGone = cause instanceof ScriptGone;
        if (isGone && reloadOnce()) return;
        setFailure(cause);
        if (isWeb && !isGone) timer = setTimeout(() => setAttempt(attempt + 1), NEXT_TRY);
      }

      fetchScreen().then((screen) => setScreen(() => screen), handleFailure);
      return () => {
        isOpen = false;
        clearTimeout(timer);
      };
    }, [attempt]);

    if (Screen) return <Screen {...props} />;
    if (isOptional) return null;
    if (!failure) return cover;
    const retry = () => {
      if (failure instanceof ScriptGone) return askToReload();
      setFailure(undefined);
      setAttempt(attempt + 1);
    };
    return <ErrorScreen type={isWeb ? 'network' : 'js'} resetError={retry} />;
  }

  /** Fetches the script ahead of time. After a failure the screen tries for itself when it opens. */
  const preload = () => fetchScreen().then(ignore, ignore);
  return Object.assign(LazyScreen, { preload });
}

const styles = StyleSheet.create({ blank: { flex: 1, backgroundColor: Colors.base.white } });

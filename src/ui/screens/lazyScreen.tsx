import { useEffect, useState, type ComponentType, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { isWeb } from '@/core/config/platformFlags';
import { Colors } from '@/core/theme';
import { errorReporter } from '@/platform/errorReporter';

import { ErrorScreen } from './ErrorScreen';

const ignore = () => undefined;

type Options = {
  /** A piece of a screen that just stays away if it cannot be loaded. */
  isOptional?: boolean;
  /** Shown until the script is there, in place of a blank page. */
  cover?: ReactNode;
};

/**
 * A screen or a sheet whose script is loaded when it is first opened. Where the script cannot be loaded,
 * the user may try again, and an optional piece of a screen just stays away. In a browser that is a matter of
 * the network. A phone has all scripts with it, so there it is a crash.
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
    const [attempt, setAttempt] = useState(1);
    const [hasFailed, setHasFailed] = useState(false);
    const [Screen, setScreen] = useState(() => loaded.screen);

    useEffect(() => {
      fetchScreen().then(
        (screen) => setScreen(() => screen),
        (failure: unknown) => {
          if (!isWeb) errorReporter.captureException(failure, { level: 'fatal' });
          setHasFailed(true);
        },
      );
    }, [attempt]);

    if (Screen) return <Screen {...props} />;
    if (isOptional) return null;
    if (!hasFailed) return cover;
    const retry = () => {
      setHasFailed(false);
      setAttempt(attempt + 1);
    };
    return <ErrorScreen type={isWeb ? 'network' : 'js'} resetError={retry} />;
  }

  /** Fetches the script ahead of time. After a failure the screen tries for itself when it opens. */
  const preload = () => fetchScreen().then(ignore, ignore);
  return Object.assign(LazyScreen, { preload });
}

const styles = StyleSheet.create({ blank: { flex: 1, backgroundColor: Colors.base.white } });

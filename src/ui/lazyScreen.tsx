import { useEffect, useState, type ComponentType } from 'react';
import { StyleSheet, View } from 'react-native';

import { Colors } from '@/core/theme';

import { ErrorScreen } from './ErrorScreen';

/**
 * A screen or a sheet whose script is loaded when it is first opened. Where the script cannot be loaded,
 * the user may try again: that is a matter of the network and no crash of the app.
 */
export function lazyScreen<Props extends object>(
  load: () => Promise<{ default: ComponentType<Props> }>,
): ComponentType<Props> {
  const loaded: { screen?: ComponentType<Props> } = {};

  return function LazyScreen(props: Props) {
    const [attempt, setAttempt] = useState(1);
    const [hasFailed, setHasFailed] = useState(false);
    const [Screen, setScreen] = useState(() => loaded.screen);

    useEffect(() => {
      load().then(
        (module) => {
          loaded.screen = module.default;
          setScreen(() => module.default);
        },
        () => setHasFailed(true),
      );
    }, [attempt]);

    if (Screen) return <Screen {...props} />;
    if (!hasFailed) return <View style={styles.blank} />;
    const retry = () => {
      setHasFailed(false);
      setAttempt(attempt + 1);
    };
    return <ErrorScreen type="network" resetError={retry} />;
  };
}

const styles = StyleSheet.create({ blank: { flex: 1, backgroundColor: Colors.base.white } });

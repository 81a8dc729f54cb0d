import { use, useId, useLayoutEffect, useSyncExternalStore, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';

export type OverModalsProps = {
  /** A toast lets every touch through, the loading overlay none. */
  layer: 'toast' | 'loading';
  /** It stays in the app's own window. */
  isBelowModals?: boolean;
  children: ReactNode;
};

type Stage = { outlets: string[]; toast: ReactNode; loading: ReactNode };

let stage: Stage = { outlets: [], toast: null, loading: null };
const listeners = new Set<() => void>();

function change(changes: Partial<Stage>): void {
  stage = { ...stage, ...changes };
  listeners.forEach((listener) => listener());
}

function watch(listener: () => void): () => void {
  listeners.add(listener);
  return () => listeners.delete(listener);
}

export const hasOpenModal = (): boolean => stage.outlets.length > 0;

/** On a phone a modal is a window of its own, above the whole app. What lies over it has to be rendered in there. */
export function OverModals({ layer, isBelowModals = false, children }: OverModalsProps) {
  const isCovered = useSyncExternalStore(watch, hasOpenModal) && !isBelowModals;

  useLayoutEffect(() => {
    if (isBelowModals) return;
    change({ [layer]: children });
    return () => change({ [layer]: null });
  }, [layer, isBelowModals, children]);

  // Hidden, not removed: an animation stops when its last view goes.
  return (
    <View
      style={[styles.app, isCovered && styles.hidden]}
      pointerEvents={layer === 'toast' ? 'none' : 'auto'}
    >
      {children}
    </View>
  );
}

/** The place for these layers in a modal. The modal that opened last renders them. */
export function OverlayOutlet() {
  const id = useId();
  const insets = use(SafeAreaInsetsContext);
  const isLast = () => stage.outlets.at(-1) === id;
  const toast = useSyncExternalStore(watch, () => (isLast() ? stage.toast : null));
  const loading = useSyncExternalStore(watch, () => (isLast() ? stage.loading : null));

  useLayoutEffect(() => {
    change({ outlets: [...stage.outlets, id] });
    return () => change({ outlets: stage.outlets.filter((outlet) => outlet !== id) });
  }, [id]);

  return (
    <>
      <View style={[StyleSheet.absoluteFill, { bottom: insets?.bottom ?? 0 }]} pointerEvents="none">
        {toast}
      </View>
      {loading && <View style={StyleSheet.absoluteFill}>{loading}</View>}
    </>
  );
}

const styles = StyleSheet.create({ app: { flex: 1 }, hidden: { display: 'none' } });

import { use, useId, useLayoutEffect, useSyncExternalStore, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';

type Stage = { outlets: string[]; notice: ReactNode };

let stage: Stage = { outlets: [], notice: null };
const listeners = new Set<() => void>();

function change(changes: Partial<Stage>): void {
  stage = { ...stage, ...changes };
  listeners.forEach((listener) => listener());
}

function watch(listener: () => void): () => void {
  listeners.add(listener);
  return () => listeners.delete(listener);
}

/** On a phone a modal is a window of its own, above the whole app. A notice has to be rendered in there. */
export function OverModals({ children }: { children: ReactNode }) {
  const isCovered = useSyncExternalStore(watch, () => stage.outlets.length > 0);

  useLayoutEffect(() => {
    change({ notice: children });
    return () => change({ notice: null });
  }, [children]);

  // Hidden, not removed: an animation stops when its last view goes.
  return (
    <View style={[styles.app, isCovered && styles.hidden]} pointerEvents="none">
      {children}
    </View>
  );
}

/** The place for that notice in a modal. The modal that opened last renders it. */
export function NoticeOutlet() {
  const id = useId();
  const insets = use(SafeAreaInsetsContext);
  const notice = useSyncExternalStore(watch, () => (stage.outlets.at(-1) === id ? stage.notice : null));

  useLayoutEffect(() => {
    change({ outlets: [...stage.outlets, id] });
    return () => change({ outlets: stage.outlets.filter((outlet) => outlet !== id) });
  }, [id]);

  return (
    <View style={[StyleSheet.absoluteFill, { bottom: insets?.bottom ?? 0 }]} pointerEvents="none">
      {notice}
    </View>
  );
}

const styles = StyleSheet.create({ app: { flex: 1 }, hidden: { display: 'none' } });

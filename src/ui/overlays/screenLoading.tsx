import { createContext, use, useEffect, useState, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { LoadingBackdrop } from './LoadingBackdrop';
import { LoadingOverlay } from './LoadingOverlay';

/** Begins a wait that leaves so many points free at the top. What it returns ends it, once. */
type Wait = (top: number) => () => void;

function createWait(onChange: (top: number | null) => void): Wait {
  let waits: { top: number }[] = [];
  const tell = () => onChange(waits.length > 0 ? Math.min(...waits.map(({ top }) => top)) : null);
  return (top) => {
    const wait = { top };
    waits = [...waits, wait];
    tell();
    return () => {
      waits = waits.filter((other) => other !== wait);
      tell();
    };
  };
}

/** What stands on no screen covers the whole app. */
const ScreenWait = createContext(
  createWait((top) => (top === null ? LoadingOverlay.close() : LoadingOverlay.show())),
);

/**
 * Around every screen. While something loads for the screen, only its own content is covered: the tabs and the
 * header of its navigator lead away from a server that doesn't answer.
 */
export function LoadingBoundary({ children }: { children: ReactNode }) {
  const [top, setTop] = useState<number | null>(null);
  const [wait] = useState(() => createWait(setTop));
  return (
    <ScreenWait value={wait}>
      {children}
      {top !== null && (
        <View style={[StyleSheet.absoluteFill, { top }]}>
          <LoadingBackdrop />
        </View>
      )}
    </ScreenWait>
  );
}

const coverNothing: Wait = () => () => undefined;

/** Around each of the pages that share a screen. While one loads that isn't shown, the other can be read. */
export function PageFrame({ isShown, children }: { isShown: boolean; children: ReactNode }) {
  const wait = use(ScreenWait);
  return <ScreenWait value={isShown ? wait : coverNothing}>{children}</ScreenWait>;
}

/** Covers the component's screen while `isLoading`, but for its `top`, and no longer than the component lives. */
export function useLoadingOverlay(isLoading: boolean, top = 0): void {
  const wait = use(ScreenWait);
  useEffect(() => (isLoading ? wait(top) : undefined), [isLoading, top, wait]);
}

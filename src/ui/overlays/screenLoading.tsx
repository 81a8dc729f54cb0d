import { createContext, use, useEffect, useState, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { LoadingDim } from './LoadingDim';
import { LoadingOverlay } from './LoadingOverlay';

/** Begins a wait. What it returns ends it, once. */
type Wait = () => () => void;

function createWait(onChange: (isWaiting: boolean) => void): Wait {
  let count = 0;
  return () => {
    let isOver = false;
    count += 1;
    onChange(true);
    return () => {
      if (isOver) return;
      isOver = true;
      count -= 1;
      onChange(count > 0);
    };
  };
}

/** What stands on no screen covers the whole app. */
const ScreenWait = createContext(
  createWait((isWaiting) => (isWaiting ? LoadingOverlay.show() : LoadingOverlay.close())),
);

/**
 * Around every screen. While something loads for the screen, only its own content is covered: the tabs and the
 * header of its navigator lead away from a server that doesn't answer.
 */
export function ScreenFrame({ children }: { children: ReactNode }) {
  const [isWaiting, setIsWaiting] = useState(false);
  const [wait] = useState(() => createWait(setIsWaiting));
  return (
    <ScreenWait value={wait}>
      {children}
      {isWaiting && (
        <View style={StyleSheet.absoluteFill}>
          <LoadingDim />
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

/** Covers the component's screen while `isLoading`, and no longer than the component lives. */
export function useLoadingOverlay(isLoading: boolean): void {
  const wait = use(ScreenWait);
  useEffect(() => (isLoading ? wait() : undefined), [isLoading, wait]);
}

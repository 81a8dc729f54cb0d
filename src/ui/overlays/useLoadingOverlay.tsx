import { createContext, use, useEffect, useState, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { LoadingBackdrop } from './LoadingBackdrop';
import { LoadingOverlay } from './LoadingOverlay';

// Several components of a screen can load at the same time, but the screen has only one loading overlay. Each component
// calls `useLoadingOverlay`. The `LoadingBoundary` around the screen renders the overlay while any of them is loading.

/** Covers the screen until the returned function is called. The uppermost `top` points of the screen stay free. */
type StartLoading = (top: number) => () => void;

/**
 * Creates the function `startLoading` for all components that share an overlay. `onTopChange` gets the smallest `top`
 * of the components that are loading, because the overlay begins there. Null: no component is loading.
 */
function createStartLoadingFunction(onTopChange: (top: number | null) => void): StartLoading {
  let loadingComponents: { top: number }[] = [];
  function reportSmallestTop(): void {
    const tops = loadingComponents.map(({ top }) => top);
    onTopChange(tops.length > 0 ? Math.min(...tops) : null);
  }
  return function startLoading(top) {
    const component = { top };
    loadingComponents = [...loadingComponents, component];
    reportSmallestTop();
    return function endLoading() {
      loadingComponents = loadingComponents.filter((other) => other !== component);
      reportSmallestTop();
    };
  };
}

/** Without a `LoadingBoundary`, a component that is loading covers the whole app. */
const StartLoadingContext = createContext(
  createStartLoadingFunction((top) => (top === null ? LoadingOverlay.close() : LoadingOverlay.show())),
);

/**
 * Wraps each screen, and covers it with the overlay while one of its components is loading. The app's tab bar stays
 * usable, so that the user can leave.
 */
export function LoadingBoundary({ children }: { children: ReactNode }) {
  /** Where the overlay begins, in points. Null while nothing is loading. */
  const [top, setTop] = useState<number | null>(null);
  const [startLoading] = useState(() => createStartLoadingFunction(setTop));
  return (
    <StartLoadingContext value={startLoading}>
      {children}
      {top !== null && (
        <View style={[StyleSheet.absoluteFill, { top }]}>
          <LoadingBackdrop />
        </View>
      )}
    </StartLoadingContext>
  );
}

const ignoreLoading: StartLoading = () => () => undefined;

/** Wraps each page of a tab view. While a hidden page is loading, the overlay doesn't cover the page that is shown. */
export function TabPageLoadingBoundary({ isShown, children }: { isShown: boolean; children: ReactNode }) {
  const startLoading = use(StartLoadingContext);
  return <StartLoadingContext value={isShown ? startLoading : ignoreLoading}>{children}</StartLoadingContext>;
}

/**
 * Covers the screen of the calling component with the loading overlay while `isLoading` is true. The overlay leaves the
 * uppermost `top` points free, for example for the header.
 */
export function useLoadingOverlay(isLoading: boolean, top = 0): void {
  const startLoading = use(StartLoadingContext);
  useEffect(() => {
    if (!isLoading) return undefined;
    const endLoading = startLoading(top);
    return endLoading;
  }, [isLoading, top, startLoading]);
}

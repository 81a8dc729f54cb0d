import { createContext, use, useEffect, useState, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { LoadingBackdrop } from './LoadingBackdrop';
import { LoadingOverlay } from './LoadingOverlay';

// Several components of a screen can load at the same time, but the screen has only one loading overlay. A component
// calls `useLoadingOverlay`, and the `LoadingBoundary` around the screen renders the overlay until none of them loads.

/**
 * Shows the loading overlay, but leaves the given number of points free at the top of the screen. The returned function
 * hides the overlay again, unless another component is still loading.
 */
type ShowLoading = (top: number) => () => void;

/** `onChange` gets the smallest `top` of all components that are loading, or null if none is loading any more. */
function createShowLoading(onChange: (top: number | null) => void): ShowLoading {
  let loadingComponents: { top: number }[] = [];
  function notify(): void {
    const tops = loadingComponents.map(({ top }) => top);
    onChange(tops.length > 0 ? Math.min(...tops) : null);
  }
  return (top) => {
    const component = { top };
    loadingComponents = [...loadingComponents, component];
    notify();
    return () => {
      loadingComponents = loadingComponents.filter((other) => other !== component);
      notify();
    };
  };
}

/** Without a `LoadingBoundary`, a component that is loading covers the whole app. */
const ShowLoadingContext = createContext(
  createShowLoading((top) => (top === null ? LoadingOverlay.close() : LoadingOverlay.show())),
);

/**
 * Wraps each screen. While a component in it is loading, the overlay covers only this screen. The tabs and the header
 * of the navigator stay usable, so that the user can leave if the server doesn't answer.
 */
export function LoadingBoundary({ children }: { children: ReactNode }) {
  const [top, setTop] = useState<number | null>(null);
  const [showLoading] = useState(() => createShowLoading(setTop));
  return (
    <ShowLoadingContext value={showLoading}>
      {children}
      {top !== null && (
        <View style={[StyleSheet.absoluteFill, { top }]}>
          <LoadingBackdrop />
        </View>
      )}
    </ShowLoadingContext>
  );
}

const showNothing: ShowLoading = () => () => undefined;

/** Wraps each page of a tab view. While a hidden page is loading, the overlay doesn't cover the page that is shown. */
export function TabPageLoadingBoundary({ isShown, children }: { isShown: boolean; children: ReactNode }) {
  const showLoading = use(ShowLoadingContext);
  return <ShowLoadingContext value={isShown ? showLoading : showNothing}>{children}</ShowLoadingContext>;
}

/**
 * Covers the screen of the calling component with the loading overlay while `isLoading` is true. The upper part of the
 * screen stays usable if `top` is given: it is the height of that part in points.
 */
export function useLoadingOverlay(isLoading: boolean, top = 0): void {
  const showLoading = use(ShowLoadingContext);
  useEffect(() => (isLoading ? showLoading(top) : undefined), [isLoading, top, showLoading]);
}

import { focusManager, onlineManager, QueryClientProvider } from '@tanstack/react-query';
import { useEffect } from 'react';
import { Dimensions } from 'react-native';
import { initialWindowMetrics, SafeAreaProvider } from 'react-native-safe-area-context';
import { Provider } from 'react-redux';

import { queryClient } from '@/core/api/query';
import { subscribeToForeground } from '@/core/navigation/subscribeToForeground';
import { useCodePushSync } from '@/integrations/updates/useCodePushSync';
import { codePush } from '@/platform/codePush';
import { errorReporter } from '@/platform/errorReporter';
import { watchConnection } from '@/platform/network';
import { LayoutProvider } from '@/ui/layout/LayoutContext';

import { AppContainer } from './AppContainer';
import { ErrorBoundary } from './ErrorBoundary';
import { SplashUntilSessionRestored } from './splash/SplashUntilSessionRestored';
import { startServicesAfterFirstRender } from './startUp';
import { store } from './store';
import { useIsSessionRestored } from './useIsSessionRestored';

// TanStack Query pauses its requests while the device is offline, and refetches when the app returns to the foreground.
onlineManager.setEventListener(watchConnection);
focusManager.setEventListener((onForeground) => subscribeToForeground(() => onForeground()));

const { width, height } = Dimensions.get('window');
/**
 * In a browser the safe areas are only measured after the first render. Without these initial values
 * `SafeAreaProvider` would render nothing until then.
 */
const INITIAL_METRICS = initialWindowMetrics ?? {
  insets: { top: 0, right: 0, bottom: 0, left: 0 },
  frame: { x: 0, y: 0, width, height },
};

/** The root component. Until the stored session is restored, it shows the splash instead of the screens. */
function App() {
  const isRestored = useIsSessionRestored();
  useCodePushSync();
  useEffect(() => {
    startServicesAfterFirstRender();
  }, []);

  return (
    <Provider store={store}>
      <QueryClientProvider client={queryClient}>
        <SafeAreaProvider initialMetrics={INITIAL_METRICS}>
          <ErrorBoundary>
            {isRestored ? (
              <LayoutProvider>
                <AppContainer />
              </LayoutProvider>
            ) : (
              <SplashUntilSessionRestored />
            )}
          </ErrorBoundary>
        </SafeAreaProvider>
      </QueryClientProvider>
    </Provider>
  );
}

export const Root = errorReporter.wrap(codePush.wrap(App));

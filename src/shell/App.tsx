import { onlineManager, QueryClientProvider } from '@tanstack/react-query';
import { useEffect } from 'react';
import { Dimensions } from 'react-native';
import { initialWindowMetrics, SafeAreaProvider } from 'react-native-safe-area-context';
import { Provider } from 'react-redux';
import { PersistGate } from 'redux-persist/integration/react';

import { queryClient } from '@/core/api/query';
import { getCurrentEnv, toggleEnv } from '@/core/config/environment';
import { useCodePushSync } from '@/integrations/updates/useCodePushSync';
import { askSdk } from '@/platform/askSdk';
import { codePush } from '@/platform/codePush';
import { errorReporter } from '@/platform/errorReporter';
import { watchConnection } from '@/platform/network';
import { LayoutProvider } from '@/ui/layout/LayoutContext';

import { AppContainer } from './AppContainer';
import { ErrorBoundary } from './ErrorBoundary';
import { StartView } from './splash/StartView';
import { startOnce } from './startUp';
import { persistor, store } from './store';

// Requests of the query cache wait while the device is offline.
onlineManager.setEventListener(watchConnection);

const { width, height } = Dimensions.get('window');
/** Browsers know their safe areas only after the first render. Without these values it would wait for them. */
const START_METRICS = initialWindowMetrics ?? {
  insets: { top: 0, right: 0, bottom: 0, left: 0 },
  frame: { x: 0, y: 0, width, height },
};

async function restoreEnvironment(): Promise<void> {
  await askSdk(async () => toggleEnv(await getCurrentEnv()));
}

/**
 * The first screen waits for this: its requests and its look depend on the servers in use. The update
 * hook restores them as well, but nothing waits for it. It begins beside the stored session, so that a
 * storage without an answer holds the app up for the time of one, not of both.
 */
const environmentRestored = restoreEnvironment();

function App() {
  useCodePushSync();
  useEffect(() => {
    startOnce();
  }, []);

  return (
    <Provider store={store}>
      <QueryClientProvider client={queryClient}>
        <SafeAreaProvider initialMetrics={START_METRICS}>
          <ErrorBoundary>
            <PersistGate
              persistor={persistor}
              loading={<StartView />}
              onBeforeLift={() => environmentRestored}
            >
              <LayoutProvider>
                <AppContainer />
              </LayoutProvider>
            </PersistGate>
          </ErrorBoundary>
        </SafeAreaProvider>
      </QueryClientProvider>
    </Provider>
  );
}

export const Root = errorReporter.wrap(codePush.wrap(App));

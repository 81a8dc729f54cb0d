import { NavigationRouteContext } from '@react-navigation/native';
import { QueryClientProvider } from '@tanstack/react-query';
import { render } from '@testing-library/react-native';
import type { ReactElement, ReactNode } from 'react';
import { Provider } from 'react-redux';

import { queryClient } from '@/core/api/query';
import { store } from '@/shell/store';

/** Renders a component inside the providers that it needs: for the store, the query cache and the screen's route. */
export function renderOnRoute(part: ReactElement, route: { name?: string; params?: object } = {}) {
  const value = { key: 'screen', name: 'Screen', ...route };
  const Screen = ({ children }: { children: ReactNode }) => (
    <Provider store={store}>
      <QueryClientProvider client={queryClient}>
        <NavigationRouteContext value={value}>{children}</NavigationRouteContext>
      </QueryClientProvider>
    </Provider>
  );
  return render(part, { wrapper: Screen });
}

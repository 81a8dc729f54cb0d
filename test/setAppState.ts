import { act } from '@testing-library/react-native';
import { AppState, type AppStateStatus } from 'react-native';

/** Moves the app to the background or the foreground: calls all listeners of `AppState` that are still subscribed. */
export function setAppState(state: AppStateStatus): void {
  const { calls, results } = jest.mocked(AppState.addEventListener).mock;
  const listeners = calls.flatMap(([, listener], index) => {
    const { remove } = results[index]!.value as { remove: jest.Mock };
    return remove.mock.calls.length > 0 ? [] : [listener];
  });
  act(() => listeners.forEach((listener) => listener(state)));
}

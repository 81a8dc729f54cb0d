import { act } from '@testing-library/react-native';
import { AppState, type AppStateStatus } from 'react-native';

/** Moves the app to the background or back to the foreground. Only the listeners that are still subscribed hear of it. */
export function setAppState(state: AppStateStatus): void {
  const { calls, results } = jest.mocked(AppState.addEventListener).mock;
  const listeners = calls.flatMap(([, listener], index) => {
    const { remove } = results[index]!.value as { remove: jest.Mock };
    return remove.mock.calls.length > 0 ? [] : [listener];
  });
  act(() => listeners.forEach((listener) => listener(state)));
}

/*
 * Checks the navigation functions without a real navigator: the tests put a small fake container
 * into `navigationRef.current` or pass plain state objects, and then look at the calls that come
 * out. `navigationRef`, `isReadyRef` and the store belong to modules, so they outlive a single
 * test. Tests that set a container therefore set it back to null, and the breadcrumb test needs a
 * store without any crumbs at its start.
 */
import { renderHook } from '@testing-library/react-native';
import { BackHandler } from 'react-native';

import { errorReporter } from '@/platform/errorReporter';
import { store } from '@/shell/store';

import { setNavigationCrumbs } from './breadCrumbsSlice';
import {
  getActiveRouteName,
  getLastRootState,
  getRightBeforeRootState,
  isReadyRef,
  navigateUnchecked,
  navigateToLogin,
  navigationDispatch,
  navigationRef,
  useBackButtonHandler,
} from './navigation';

const visit = (name: string) => store.dispatch(setNavigationCrumbs({ key: name, name }));

describe('a call made before the container is ready', () => {
  const dispatch = jest.fn();
  const report = jest.spyOn(errorReporter, 'captureMessage').mockImplementation();
  beforeEach(() => {
    jest.useFakeTimers();
    jest.clearAllMocks();
    // The code calls `dispatch` on `navigationRef` itself, not on `navigationRef.current`. With
    // this spy, an empty object is enough as the container.
    jest.spyOn(navigationRef, 'dispatch').mockImplementation(dispatch);
    isReadyRef.current = false;
  });
  afterEach(() => {
    navigationRef.current = null;
    jest.useRealTimers();
  });

  test('is repeated once, a second later, and reported without secrets', () => {
    navigateUnchecked('Web', { url: 'https://a.kr/?token=abc&b=1', accessToken: 'abc' });
    expect(report).toHaveBeenCalledWith(
      'navigation object not initialized now?',
      expect.objectContaining({
        routeName: 'Web',
        params: { url: 'https://a.kr/?token=***&b=1', accessToken: '***' },
      }),
    );
    // `isReadyRef` stays false here. The second try looks only at the container, so it runs
    // anyway.
    navigationRef.current = {} as never;
    jest.advanceTimersByTime(999);
    expect(dispatch).not.toHaveBeenCalled();
    // This goes far beyond the retry at 1000 ms, so a further repeat would show in the count.
    jest.advanceTimersByTime(5000);
    expect(dispatch).toHaveBeenCalledTimes(1);
    // Only the report is masked. The screen still has to receive the real value.
    expect(dispatch.mock.calls[0][0].payload.params.accessToken).toBe('abc');
  });

  test('is dropped when there is still no container', () => {
    navigationDispatch({ type: 'GO_BACK' });
    jest.advanceTimersByTime(5000);
    expect(dispatch).not.toHaveBeenCalled();
    expect(report).not.toHaveBeenCalled();
  });
});

test('the breadcrumbs contain the current screen, and the one before a given screen', () => {
  expect(getLastRootState()).toBeNull();
  ['Login', 'EmailLogin'].forEach(visit);
  // `Login` is at index 0, so the lookup reads index -1 and finds nothing. `Recommend` is not in
  // the list at all: its index -1 leads to -2, with the same result.
  expect(getRightBeforeRootState('Login')).toEqual({ name: 'NOTHING' });
  expect(getRightBeforeRootState('Recommend')).toEqual({ name: 'NOTHING' });
  ['Recommend', 'CarDetail', 'Login'].forEach(visit);
  // The last visit counts: `Login` is at index 0 and 4, so the result is index 3.
  expect(getRightBeforeRootState('Login')).toMatchObject({ name: 'CarDetail', type: 'navigation' });
  // 5 + 11 = 16 visits, of which the slice keeps 10.
  for (let count = 0; count < 11; count += 1) visit('Search');
  expect(store.getState().breadCrumbs.navigation).toHaveLength(10);
});

test('the analytics name is that of the deepest active route', () => {
  const tabs = {
    index: 1,
    routes: [{ name: 'TabRecommend' }, { name: 'TabSearch', state: { routes: [{ name: 'Search' }] } }],
  };
  expect(getActiveRouteName({ routes: [{ name: 'Main', state: tabs }] })).toBe('search');
  // There is no fallback to the outer route, although `Auth` has an analytics name.
  expect(
    getActiveRouteName({ routes: [{ name: 'Auth', state: { routes: [{ name: 'EmailLogin' }] } }] }),
  ).toBeUndefined();
});

test('the back key goes back, or leaves the app, or opens the home', () => {
  const container = {
    canGoBack: jest.fn(),
    goBack: jest.fn(),
    dispatch: jest.fn(),
    getRootState: () => ({ index: 0, routes: [{ name: 'CarDetail' }] }),
  };
  const exitApp = jest.spyOn(BackHandler, 'exitApp').mockReturnValue();
  const listen = jest.spyOn(BackHandler, 'addEventListener');
  const canExit = jest.fn();
  const { unmount } = renderHook(() => useBackButtonHandler(navigationRef, canExit));
  const press = listen.mock.calls[0]![1] as () => boolean;
  expect(press()).toBe(false);

  // The handler reads the container at each key press, so the hook needs no new render.
  navigationRef.current = container as never;
  const outcomes = [container.goBack, exitApp, container.dispatch];
  // The counts add up over all presses, so each press must raise exactly one of them by 1.
  const pressAndCount = () => {
    expect(press()).toBe(true);
    return outcomes.map((outcome) => jest.mocked(outcome).mock.calls.length);
  };
  container.canGoBack.mockReturnValueOnce(true);
  expect(pressAndCount()).toEqual([1, 0, 0]);
  canExit.mockReturnValueOnce(true);
  expect(pressAndCount()).toEqual([1, 1, 0]);
  expect(canExit).toHaveBeenCalledWith('car_detail');
  // Both `Once` values are used up, so `canGoBack` and `canExit` return undefined, which counts as
  // a no.
  expect(pressAndCount()).toEqual([1, 1, 1]);
  expect(container.dispatch.mock.calls[0][0]).toMatchObject({ type: 'REPLACE', payload: { name: 'Main' } });
  navigationRef.current = null;
  unmount();
});

// An undefined flag, as when the remote variable is missing, leads to the email login.
test.each([
  [true, 'signup', [['Auth', 'Login']]],
  [false, 'signup', [['TabMyPage'], ['Auth', 'EmailLogin']]],
  [undefined, 'home', [['Auth', 'EmailLogin']]],
])('with social login %p and from %p, the login opens %j', (isSocial, from, opened) => {
  const open = jest.fn();
  navigateToLogin(open, isSocial, { from });
  expect(open.mock.calls.map(([name, target]) => (target ? [name, target.screen] : [name]))).toEqual(opened);
  expect(open.mock.lastCall![1].params).toEqual({ from });
});

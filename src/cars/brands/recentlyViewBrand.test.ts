/*
 * Runs the recently viewed brands through the app's store against a test service, and checks which
 * names and which error remain. Tests dispatch an action, wait until the fetching flag is false
 * again, and compare the result. The store is shared, so each test first puts the list into the
 * state it needs, either with a success action or with a failure action.
 */
import type { UnknownAction } from '@reduxjs/toolkit';
import { waitFor } from '@testing-library/react-native';

import { store } from '@/shell/store';
import { createRoute, refuse } from '@service/http';
import { runService } from '@test/service';
import { signInAs } from '@test/signInAs';

import {
  handleRecentlyBrandViewFailureAction,
  handleRecentlyBrandViewLoadAction,
  handleRecentlyBrandViewSuccessAction,
  requestSetRecentlyBrandViewAction,
} from './recentlyViewBrandSlice';

const HYUNDAI = 36;

/** Dispatches the action, waits until its request has ended, and returns the state. */
async function after(action: UnknownAction) {
  // A function and not a stored value, because a dispatch replaces the state object and an old
  // reference would never change.
  const read = () => store.getState().recentlyViewBrand.isRecentlyBrand;
  store.dispatch(action);
  // The reducer sets the flag to true during the dispatch, so this cannot pass on the state from
  // before the request.
  await waitFor(() => expect(read().isRecentlyBrandFetching).toBe(false));
  const { recentlyBrandList, isRecentlyBrandError } = read();
  // Without a list, `names` is undefined. `toEqual` ignores undefined fields, so an expected
  // object may leave `names` out.
  return { names: recentlyBrandList?.map(({ brand }) => brand).join(' '), error: isRecentlyBrandError };
}

/**
 * The IDs are made up. The saga finds duplicates by name, so 현대 with the ID 901 still counts as
 * the brand that the server returns.
 */
const holdList = (names: string) =>
  store.dispatch(
    handleRecentlyBrandViewSuccessAction(
      names.split(' ').map((brand, index) => ({ id_carbrand: 900 + index, brand })),
    ),
  );

beforeAll(() => signInAs(1));

describe('with a server that answers', () => {
  runService();

  // In the first row, 현대 would be the sixth brand, so 마 drops out at the limit of five. In the
  // second, 현대 moves from second place to first and is not repeated.
  test.each([
    ['가 나 다 라 마', '현대 가 나 다 라'],
    ['가 현대 다', '현대 가 다'],
  ])('a view of 현대 makes %s into %s', async (before, names) => {
    holdList(before);
    expect(await after(requestSetRecentlyBrandViewAction(HYUNDAI))).toEqual({ names, error: null });
  });

  test('a view that is reported before the list is loaded sets an error, but is in the next loaded list', async () => {
    // Sets the list to undefined, the state in which the saga throws after it has reported the
    // view.
    store.dispatch(handleRecentlyBrandViewFailureAction({ message: 'offline' }));
    expect(await after(requestSetRecentlyBrandViewAction(2))).toEqual({
      error: { message: expect.any(String) },
    });
    expect(await after(handleRecentlyBrandViewLoadAction())).toEqual({
      names: '기아 현대 BMW 벤츠',
      error: null,
    });
  });
});

describe('with a server that fails', () => {
  // GET loads the list and POST reports a view, both on the same path, so both must fail here.
  runService({
    overrides: ['GET', 'POST'].map((method) =>
      createRoute('main', method, 'v7/brand/recently-view', () => refuse(500, '오류')),
    ),
  });

  test('the list stays if a view could not be reported, and is removed if it could not be loaded', async () => {
    holdList('가 나');
    expect(await after(requestSetRecentlyBrandViewAction(HYUNDAI))).toMatchObject({
      names: '가 나',
      error: { response: { status: 500 } },
    });
    expect(await after(handleRecentlyBrandViewLoadAction())).toMatchObject({
      names: undefined,
      error: { response: { status: 500 } },
    });
  });
});

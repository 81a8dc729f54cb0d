import type { UnknownAction } from '@reduxjs/toolkit';

import { store } from '@/shell/store';
import { on, refuse } from '@service/http';
import { runService } from '@test/service';
import { settled } from '@test/settled';
import { signInAs } from '@test/signInAs';

import {
  handleRecentlyBrandViewFailureAction,
  handleRecentlyBrandViewLoadAction,
  handleRecentlyBrandViewSuccessAction,
  requestSetRecentlyBrandViewAction,
} from './recentlyViewBrandSlice';

const HYUNDAI = 36;

/** The brands once the action's request has ended. */
async function after(action: UnknownAction) {
  store.dispatch(action);
  await settled();
  const { recentlyBrandList } = store.getState().recentlyViewBrand.isRecentlyBrand;
  return recentlyBrandList?.map(({ brand }) => brand).join(' ');
}

const holdList = (names: string) =>
  store.dispatch(
    handleRecentlyBrandViewSuccessAction(
      names.split(' ').map((brand, index) => ({ id_carbrand: 900 + index, brand })),
    ),
  );

beforeAll(() => signInAs(1));

describe('with a server that answers', () => {
  runService();

  test.each([
    ['가 나 다 라 마', '현대 가 나 다 라'],
    ['가 현대 다', '현대 가 다'],
  ])('a view of 현대 makes %s into %s', async (before, names) => {
    holdList(before);
    expect(await after(requestSetRecentlyBrandViewAction(HYUNDAI))).toBe(names);
  });

  test('a view before the list is loaded shows nothing here, and the next load brings it', async () => {
    store.dispatch(handleRecentlyBrandViewFailureAction({ message: 'offline' }));
    expect(await after(requestSetRecentlyBrandViewAction(2))).toBeUndefined();
    expect(await after(handleRecentlyBrandViewLoadAction())).toBe('기아 현대 BMW 벤츠');
  });
});

describe('with a server that fails', () => {
  runService({
    overrides: ['GET', 'POST'].map((method) =>
      on('main', method, 'v7/brand/recently-view', () => refuse(500, '오류')),
    ),
  });

  test('a view leaves the list as it is, a load leaves none', async () => {
    holdList('가 나');
    expect(await after(requestSetRecentlyBrandViewAction(HYUNDAI))).toBe('가 나');
    expect(await after(handleRecentlyBrandViewLoadAction())).toBeUndefined();
  });
});

/*
 * Checks the sheet together with the real store and a local service whose answer for the region
 * list can be switched. Each test dispatches the load action itself, because the sheet does so
 * only when the user asks for a reload.
 */
import { fireEvent, screen, waitFor } from '@testing-library/react-native';

import { handleElectricLocationListLoadAction } from '@/cars/locationSlice';
import { store } from '@/shell/store';
import { createRoute, refuse } from '@service/http';
import { renderOnRoute } from '@test/renderOnRoute';
import { runService } from '@test/service';
import { settled } from '@test/settled';

import { RegionPickerSheet } from './RegionPickerSheet';

/**
 * The route handler reads both variables at each request, so a test can change the answer while
 * the sheet is open.
 */
let isDown = true;
let regions = [{ city: '서울', city_full: '서울특별시' }];
runService({
  overrides: [
    createRoute('main', 'GET', 'v7/car/search/electric/grants-area', () =>
      isDown ? refuse(500, '점검 중') : { body: regions },
    ),
  ],
});

test('regions that failed to load can be reloaded', async () => {
  store.dispatch(handleElectricLocationListLoadAction());
  renderOnRoute(<RegionPickerSheet handleClose={jest.fn()} />);
  await screen.findByText('지역을 불러오지 못했습니다.');
  isDown = false;
  fireEvent.press(screen.getByText('다시 시도하기'));
  await screen.findByText('서울');
  await waitFor(() => expect(screen.queryByText('지역을 불러오지 못했습니다.')).toBeNull());
});

// With no cities, `isLoading` depends on the fetching flag alone, so that flag must be reset after
// an empty response too.
test('the loading indicator disappears even if the list is empty', async () => {
  isDown = false;
  regions = [];
  store.dispatch(handleElectricLocationListLoadAction());
  renderOnRoute(<RegionPickerSheet handleClose={jest.fn()} />);
  await settled();
  expect(screen.queryByRole('progressbar')).toBeNull();
});

import * as navigation from '@/core/navigation';
import { setAccessTokenAction, successLogoutAction } from '@/core/session/authSlice';
import { settings } from '@/core/settings';
import { handleRelatedPostTopicTypeSet } from '@/home/recommendSlice';
import { airbridge } from '@/platform/airbridge';
import * as share from '@/ui/share';

import { RelatedPostWriteAction, shareCarMatch } from './headers';
import { store } from './store';
import { runService } from '../../../test/service';

runService();

const onShare = jest.spyOn(share, 'onShare').mockResolvedValue(undefined as never);
const navigate = jest.spyOn(navigation, 'navigate').mockReturnValue();
const sendEvent = jest.spyOn(airbridge, 'sendEvent').mockReturnValue();

beforeEach(() => jest.clearAllMocks());

test('a comparison is shared with the names of both cars', async () => {
  await shareCarMatch({ firstCompareId: 1029, secondCompareId: 1361 });
  expect(onShare).toHaveBeenCalledWith({
    contentType: 'car-match',
    url: `${settings.mobileWeb.pro}/car-match/1029/1361`,
    title:
      '크기부터 옵션까지 VS 차량 비교\n\n현대 그랜저 2.5 프리미엄\nVS\nBMW 5시리즈 520i M 스포츠 패키지\n',
  });
  expect(sendEvent).toHaveBeenCalledWith('vs_car_result_click', expect.anything());
});

test('a comparison that cannot be read is neither shared nor reported', async () => {
  await shareCarMatch({ firstCompareId: 8, secondCompareId: 9 });
  expect([onShare, sendEvent].map(({ mock }) => mock.calls)).toEqual([[], []]);
});

test('the post editor opens with the car already chosen, for members only', () => {
  const params = { brand: '기아', model: 'EV6', grade: 'GT', year: 2024, gradeId: 7, state: 3, price: 100 };
  store.dispatch(successLogoutAction());
  RelatedPostWriteAction(params);
  expect(navigate.mock.calls).toEqual([
    ['Auth', { screen: 'EmailLogin', params: { from: 'interest_car_community' } }],
  ]);

  store.dispatch(setAccessTokenAction({ accessToken: 'token' }));
  store.dispatch(handleRelatedPostTopicTypeSet(12));
  navigate.mockImplementation(() => {
    expect(store.getState().selectionList.carComparisonData?.carOne).toMatchObject({ gradeId: 7, status: 3 });
  });
  RelatedPostWriteAction(params);
  expect(navigate).toHaveBeenLastCalledWith('CommunityWrite', { type: 12, from: 'interest_car_community' });
  expect(store.getState().selectionList.carData).toEqual({});
});

import * as navigation from '@/core/navigation/navigation';
import { successLogoutAction } from '@/core/session/authSlice';
import { handleRelatedPostTopicTypeSet } from '@/home/recommendSlice';
import { store } from '@/shell/store';
import { signInAs } from '@test/signInAs';

import { RelatedPostWriteAction } from './RelatedPostHeader';

const navigate = jest.spyOn(navigation, 'navigate').mockReturnValue();
const openLogin = jest.spyOn(navigation, 'openLogin').mockReturnValue();

test('the post editor opens with the car already chosen, for members only', () => {
  const params = { brand: '기아', model: 'EV6', grade: 'GT', year: 2024, gradeId: 7, state: 3, price: 100 };
  store.dispatch(successLogoutAction());
  RelatedPostWriteAction(params);
  expect(openLogin).toHaveBeenCalledWith({ from: 'interest_car_community' });
  expect(navigate).not.toHaveBeenCalled();

  signInAs(1);
  store.dispatch(handleRelatedPostTopicTypeSet(12));
  navigate.mockImplementation(() => {
    expect(store.getState().selectionList.carComparisonData?.carOne).toMatchObject({ gradeId: 7, status: 3 });
  });
  RelatedPostWriteAction(params);
  expect(navigate).toHaveBeenLastCalledWith('CommunityWrite', { type: 12, from: 'interest_car_community' });
  expect(store.getState().selectionList.carData).toEqual({});
});

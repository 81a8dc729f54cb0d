/*
 * Checks that the write action sends guests to the login and members to the post editor. Both
 * destinations are spies, so nothing really opens.
 */
import * as navigation from '@/core/navigation/navigation';
import * as editor from '@/core/navigation/openEditor';
import { successLogoutAction } from '@/core/session/authSlice';
import { handleRelatedPostTopicTypeSet } from '@/home/recommendSlice';
import { store } from '@/shell/store';
import { signInAs } from '@test/signInAs';

import { RelatedPostWriteAction } from './RelatedPostHeader';

const openEditor = jest.spyOn(editor, 'openEditor').mockReturnValue();
const openLogin = jest.spyOn(navigation, 'openLogin').mockReturnValue();

test('for members, the post editor opens with the car already chosen', () => {
  const params = { brand: '기아', model: 'EV6', grade: 'GT', year: 2024, gradeId: 7, state: 3, price: 100 };
  store.dispatch(successLogoutAction());
  RelatedPostWriteAction(params);
  expect(openLogin).toHaveBeenCalledWith({ from: 'interest_car_community' });
  expect(openEditor).not.toHaveBeenCalled();

  signInAs(1);
  // Topic 12 has to be the purchase question, since only that topic puts the car into
  // `carComparisonData`.
  store.dispatch(handleRelatedPostTopicTypeSet(12));
  RelatedPostWriteAction(params);
  // The route parameter `state` reaches the editor as `status`.
  expect(openEditor).toHaveBeenLastCalledWith('CommunityWrite', {
    type: 12,
    from: 'interest_car_community',
    subject: { carComparisonData: { carOne: expect.objectContaining({ gradeId: 7, status: 3 }) } },
  });
});

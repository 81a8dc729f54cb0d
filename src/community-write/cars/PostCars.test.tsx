/*
 * Puts one car into the post both as a tag and as the first car of the vote, and expects the same
 * price in both places.
 */
import { act, screen, waitFor } from '@testing-library/react-native';

import { cardFieldsOf } from '@/cars/pickers/chosenCar';
import { handleCarComparisonDataSetAction, handleCarTagDataSetAction } from '@/cars/selectionListSlice';
import type { CarGrade } from '@/cars/types';
import { store } from '@/shell/store';
import { renderOnRoute } from '@test/renderOnRoute';
import { runService } from '@test/service';

import { PostCars } from './PostCars';

runService();

test('a chosen car costs as much as in the published post, to the last 만원', async () => {
  // Exactly 1.6 percent off would leave 31,507,680, which is less than 3,151만원, so the rate alone
  // doesn't lead to the expected 3,152만원.
  const grade = { price: 32_020_000, discount_rate: 1.6, state: 3, rating: 4 } as CarGrade;
  const car = { model: '쏘나타', gradeId: 1020, ...cardFieldsOf(grade) };
  renderOnRoute(<PostCars vote={{ isShown: true, show: jest.fn() }} />);
  act(() => void store.dispatch(handleCarComparisonDataSetAction({ carOne: car })));
  act(() => void store.dispatch(handleCarTagDataSetAction({ 0: { ...car, id: 0 } })));
  await waitFor(() => expect(screen.getAllByText('3,152만원')).toHaveLength(2));
});

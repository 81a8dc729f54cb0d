import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Text } from 'react-native';

import { TopTabView } from './TopTabView';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

test('the search button leaves the tabs alone', () => {
  const [onIndexChange, searchFn] = [jest.fn(), jest.fn()];
  render(
    <TopTabView
      routes={['국산', '수입', '전기차'].map((title) => ({ key: title, title }))}
      renderScene={({ route }) => <Text>{route.title} 차량</Text>}
      currentIndex={0}
      onIndexChange={onIndexChange}
      isSearch
      searchFn={searchFn}
    />,
  );
  act(() => jest.runAllTimers());
  fireEvent.press(screen.getByRole('button', { name: '검색' }));
  expect([searchFn.mock.calls.length, onIndexChange.mock.calls.length]).toEqual([1, 0]);
});

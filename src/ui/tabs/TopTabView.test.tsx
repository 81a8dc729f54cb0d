import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Text } from 'react-native';

import { LoadingOverlay } from '@/ui/overlays/LoadingOverlay';
import { useLoadingOverlay } from '@/ui/overlays/screenLoading';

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

test('only the page that is shown covers the screen while it loads', () => {
  const [cover, uncover] = [jest.spyOn(LoadingOverlay, 'show'), jest.spyOn(LoadingOverlay, 'close')];
  const LoadingPage = () => {
    useLoadingOverlay(true);
    return null;
  };
  const view = (currentIndex: number) => (
    <TopTabView
      routes={['국산', '수입'].map((title) => ({ key: title, title }))}
      renderScene={({ route }) => (route.key === '수입' ? <LoadingPage /> : <Text>국산 차량</Text>)}
      currentIndex={currentIndex}
      onIndexChange={jest.fn()}
    />
  );
  const { rerender } = render(view(0));
  act(() => jest.runAllTimers());
  expect(cover).not.toHaveBeenCalled();
  rerender(view(1));
  expect(cover).toHaveBeenCalledTimes(1);
  rerender(view(0));
  expect(uncover).toHaveBeenCalledTimes(1);
});

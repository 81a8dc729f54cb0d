/*
 * Checks how the tab views react to presses, loading pages and swipes. The views are controlled
 * and `onIndexChange` is a mock, so a reported index changes nothing until the test itself renders
 * again with a new `currentIndex`. Fake timers let a test finish pending work at a chosen moment.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Dimensions, ScrollView, Text } from 'react-native';

import { LoadingOverlay } from '@/ui/overlays/LoadingOverlay';
import { useLoadingOverlay } from '@/ui/overlays/useLoadingOverlay';

import { PlainTopTabView, TopTabView } from './TopTabView';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

test('a press on the search button changes no tab', () => {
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

test('only the selected page covers the screen with a spinner while it loads', () => {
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
  // The page of the second tab asks for the spinner all the time, but the first tab is selected,
  // so nothing may cover the screen yet.
  const { rerender } = render(view(0));
  act(() => jest.runAllTimers());
  expect(cover).not.toHaveBeenCalled();
  rerender(view(1));
  expect(cover).toHaveBeenCalledTimes(1);
  // The page still counts as loading here. Leaving its tab must be enough to remove the spinner.
  rerender(view(0));
  expect(uncover).toHaveBeenCalledTimes(1);
});

test('in a scrolling screen a swipe selects the next tab, unless the user taps a tab before the pages have stopped', () => {
  const onIndexChange = jest.fn();
  const view = (currentIndex: number) => (
    <PlainTopTabView
      routes={['세단', 'SUV', '해치백'].map((title) => ({ key: title, title }))}
      renderScene={({ route }) => <Text>{route.title} 차량</Text>}
      currentIndex={currentIndex}
      onIndexChange={onIndexChange}
    />
  );
  const { rerender } = render(view(0));
  // The tab bar has a `ScrollView` of its own above the pages, so the last one is the pager.
  const pages = () => screen.UNSAFE_getAllByType(ScrollView).at(-1)!;
  // Reports that the pages have stopped at `page`. The pager divides the offset by the page width
  // to get the index back.
  const rest = (page: number) => {
    const { width } = Dimensions.get('window');
    fireEvent(pages(), 'momentumScrollEnd', { nativeEvent: { contentOffset: { x: page * width } } });
  };

  fireEvent(pages(), 'scrollBeginDrag');
  rest(1);
  expect(onIndexChange).toHaveBeenLastCalledWith(1);
  rerender(view(1));

  // The tap selects tab 2 during a swipe. The new index cancels the swipe, so stopping at page 1
  // must not report 1, and the last call stays 2.
  fireEvent(pages(), 'scrollBeginDrag');
  fireEvent.press(screen.getByRole('tab', { name: '해치백' }));
  rerender(view(2));
  rest(1);
  expect(onIndexChange).toHaveBeenLastCalledWith(2);
});

/*
 * Plays the parent of a paged list and counts how often the list asks for another page. `show`
 * renders the list, `reachEnd` reports that the user is at its end, and `update` passes the props
 * with which a parent would answer.
 */
import { act, render, screen } from '@testing-library/react-native';
import { createRef } from 'react';
import { FlatList, RefreshControl, Text } from 'react-native';

import { PagedList, type PagedListProps } from './PagedList';

type Props = Partial<PagedListProps<number>>;

/**
 * `update` adds its props to the defaults below, not to those of the previous call. So
 * `update({})` also ends an earlier `isLoadingMore` or `isRefreshing`.
 */
function show(first: Props = {}) {
  const onLoadMore = jest.fn();
  const list = (props: Props) => (
    <PagedList
      data={[1, 2]}
      renderItem={({ item }) => <Text>{item}</Text>}
      hasMore
      onLoadMore={onLoadMore}
      {...props}
    />
  );
  render(list(first));
  return { onLoadMore, update: (props: Props) => screen.rerender(list(props)) };
}

/**
 * Calls the callback directly, because a test has no layout and so no real scrolling.
 */
const reachEnd = () => act(() => void screen.UNSAFE_getByType(FlatList).props.onEndReached());

test('a page is requested once, and the next one when the user reaches the new end', () => {
  const { onLoadMore, update } = show();
  reachEnd();
  reachEnd();
  update({ isLoadingMore: true });
  expect(screen.getByLabelText('더 불러오는 중')).toBeTruthy();
  reachEnd();
  update({ data: [1, 2, 3] });
  expect(screen.queryByLabelText('더 불러오는 중')).toBeNull();
  expect(onLoadMore).toHaveBeenCalledTimes(1);
  reachEnd();
  expect(onLoadMore).toHaveBeenCalledTimes(2);
});

test('a page that failed is requested again only when the user reaches the end again', () => {
  const { onLoadMore, update } = show();
  reachEnd();
  update({ isLoadingMore: true });
  // Loading ends but the data are the same as before, which is how a failed page looks to the
  // list.
  update({});
  expect(onLoadMore).toHaveBeenCalledTimes(1);
  reachEnd();
  expect(onLoadMore).toHaveBeenCalledTimes(2);
});

test('if the user reaches the end during a refresh, the next page is requested after it', () => {
  const { onLoadMore, update } = show({ isRefreshing: true });
  reachEnd();
  expect(onLoadMore).not.toHaveBeenCalled();
  // `reachEnd` isn't called again here: the end of the refresh alone must trigger the request that
  // was held back.
  update({});
  expect(onLoadMore).toHaveBeenCalledTimes(1);
});

test.each<Props>([{ hasMore: false }, { data: [] }])('with %j no page is requested', (props) => {
  const { onLoadMore } = show(props);
  reachEnd();
  expect(onLoadMore).not.toHaveBeenCalled();
});

test("the user can pull the list to refresh it, and the list gets the parent's ref and footer", () => {
  const onRefresh = jest.fn();
  const ref = createRef<FlatList<number>>();
  show({ onRefresh, ref, ListFooterComponent: () => <Text>끝</Text> });
  act(() => void screen.UNSAFE_getByType(RefreshControl).props.onRefresh());
  expect(onRefresh).toHaveBeenCalledTimes(1);
  expect(ref.current).toBeInstanceOf(FlatList);
  expect(screen.getByText('끝')).toBeTruthy();
});

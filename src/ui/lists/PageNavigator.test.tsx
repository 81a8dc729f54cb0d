/*
 * Checks which page numbers appear under a list, where the arrows lead and which presses send an
 * analytics event. Presses go through the accessible names, and `sendLogEvent` is replaced by a
 * spy that sends nothing.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';

import * as eventLog from '@/core/analytics/eventLog';

import { PageNavigator } from './PageNavigator';

const getLinks = () =>
  screen
    .queryAllByRole('button', { name: /^\d+페이지$/ })
    .map((link) => parseInt(link.props.accessibilityLabel, 10));

const press = (name: string) => fireEvent.press(screen.getByRole('button', { name }));

// 301 items at 30 a page make 11 pages. Page 7 is in the group from 6 to 10, so the arrows lead to
// 1 and 11.
test.each([
  // items, items per page, current page, then the expected page numbers and the pages to which the two arrows lead
  [undefined, 30, 1, [], undefined, undefined],
  [29, 30, 1, [], undefined, undefined],
  [30, 30, 1, [1], undefined, undefined],
  [120, 50, 1, [1, 2, 3], undefined, undefined],
  [301, 30, 5, [1, 2, 3, 4, 5], undefined, 6],
  [301, 30, 7, [6, 7, 8, 9, 10], 1, 11],
  [301, 30, 11, [11], 6, undefined],
])('%s items, %i a page, on page %i', (totalItem, itemPerPage, currentPage, links, left, right) => {
  const movePagination = jest.fn();
  render(<PageNavigator {...{ totalItem, itemPerPage, currentPage, movePagination }} />);
  expect(getLinks()).toEqual(links);
  // Without page numbers the arrows aren't rendered either, and `press` would throw.
  if (!links.length) return;
  press('이전 페이지 목록');
  press('다음 페이지 목록');
  // A disabled arrow adds no call, so its `undefined` is dropped from the expected list.
  expect(movePagination.mock.calls).toEqual([left, right].filter(Boolean).map((page) => [page]));
});

// Page 7 lies after `LAST_REPORTED_PAGE`, so the press on 8 still moves but sends nothing.
test.each([
  [3, 2, 'page_2'],
  [3, 3, 'page_3'],
  [7, 8, undefined],
])('on page %i a press on %i moves there and sends %s', (currentPage, page, eventName) => {
  const sendLogEvent = jest.spyOn(eventLog, 'sendLogEvent').mockImplementation();
  const movePagination = jest.fn();
  render(
    <PageNavigator
      totalItem={301}
      currentPage={currentPage}
      movePagination={movePagination}
      event={(position) => ({
        action: 'airBridge',
        payload: { eventName: `page_${position}`, eventData: {} },
      })}
    />,
  );
  press(`${page}페이지`);
  expect(movePagination).toHaveBeenCalledWith(page);
  expect(sendLogEvent.mock.calls.map(([names]) => names.airbridge)).toEqual(eventName ? [eventName] : []);
  sendLogEvent.mockRestore();
});

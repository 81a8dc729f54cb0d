/*
 * Opens the related post screen against a simulated service that has at most one owner review per
 * page, and checks paging, deletion and the tabs. `count` is the number of posts the service
 * reports, and the route reads it at each request, so a test can shrink the list while the screen
 * is open.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';

import * as eventLog from '@/core/analytics/eventLog';
import { postChangeAction } from '@/posts/postChange';
import { store } from '@/shell/store';
import { answerWithData, createRoute } from '@service/http';
import { actAndSettle, renderStack, topRoute } from '@test/renderStack';
import { runService } from '@test/service';

import RelatedPostScreen from './RelatedPostScreen';

let count: number;
// A test may lower `count`, so each one starts again with 31 posts, which is one more than fits on
// a page of 30.
beforeEach(() => (count = 31));

runService({
  overrides: [
    createRoute('main', 'GET', 'v7.1/car/7/review', ({ query }) => {
      const page = Number(query.get('page'));
      const review = {
        id_contents: page,
        type: 11,
        type_name: '오너리뷰',
        title: '',
        contents: `${page}쪽의 글`,
      };
      // With 31 posts, 31 / 30 rounds up to 2, so page 2 has a post. With 30 posts, page 2 is
      // empty.
      const infos = page > Math.ceil(count / 30) ? [] : [review];
      return answerWithData({ infos, current_page: page, total_article_count: count });
    }),
  ],
});

const sendLogEvent = jest.spyOn(eventLog, 'sendLogEvent').mockImplementation();
const open = () =>
  renderStack('RelatedPost', RelatedPostScreen, { gradeId: 7, model: 'K5', grade: '노블레스' });

test('a page stays visible while the next one loads, and a row opens its post', async () => {
  await open();
  fireEvent.press(await screen.findByLabelText('2페이지'));
  expect(screen.getByText('1쪽의 글')).toBeTruthy();
  const row = await screen.findByText('2쪽의 글');
  await actAndSettle(() => fireEvent.press(row));
  expect(topRoute()).toEqual([
    'CommunityDetail',
    { type: 11, typeName: '오너리뷰', contentId: 2, from: 'interest_car_community' },
  ]);
});

test('if the only post of a page was deleted, the page before it is shown', async () => {
  await open();
  fireEvent.press(await screen.findByLabelText('2페이지'));
  await screen.findByText('2쪽의 글');
  // Lower the count before the dispatch, so that the reloaded page 2 is empty and the query falls
  // back to page 1.
  count = 30;
  await act(async () => void store.dispatch(postChangeAction({ deletedId: 2 })));
  await screen.findByText('1쪽의 글');
});

test('a tab sends an event, names its car, and determines the topic of a new post', async () => {
  // All tests here share this spy, and the earlier ones have opened the screen too.
  sendLogEvent.mockClear();
  await open();
  await actAndSettle(() => fireEvent.press(screen.getByRole('tab', { name: '한줄평' })));
  await screen.findByText('한줄평이 없습니다.');
  expect(screen.getByText('노블레스에 대해 작성된 글입니다.')).toBeTruthy();
  expect(sendLogEvent.mock.calls.map(([, options]) => options?.braze?.topic)).toEqual([
    'owner_review',
    'short_review',
  ]);
  expect(store.getState().recommend.topicType).toBe(26);
});

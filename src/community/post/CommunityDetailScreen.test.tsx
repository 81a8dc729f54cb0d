/*
 * Opens posts on the real navigation stack and store, presses what the user would press, and
 * compares the visible texts, the requests sent, the logged events and the state in the store. The
 * replies come from the service below, where some routes are replaced to give odd, broken or
 * delayed posts. The store, the query cache, the recorded requests and the toast spy are shared by
 * the tests, so `beforeEach` resets the post and sign-in and empties both records. Several tests
 * check at once after a press and again after `settled()`, because the order of the two moments is
 * what they are about.
 */
import { act, fireEvent, screen, waitFor, within } from '@testing-library/react-native';
import { Image } from 'react-native';

import { queryClient } from '@/core/api/query';
import { navigateGoBack, push } from '@/core/navigation/navigation';
import { handleOrvikVariableSetAction } from '@/integrations/device/orvikSlice';
import { AUTHORIZED } from '@/integrations/notificationSettings/permissionSlice';
import { errorReporter } from '@/platform/errorReporter';
import { pushMessaging } from '@/platform/push';
import { shareSheet } from '@/platform/shareSheet';
import { handleCommunityDetailDataLoadAction } from '@/posts/communityDetailSlice';
import { store } from '@/shell/store';
import { Popup } from '@/ui/overlays/Popup';
import { Toast } from '@/ui/overlays/Toast';
import { answerWithHtml, answerWithData, createRoute, refuse, type ServiceReply } from '@service/http';
import {
  getPostState,
  ignoreNextWarning,
  openPost,
  press,
  resetPostAndSignInAs,
  listCommunityWrites,
} from '@test/postScreens';
import { actAndSettle, topRoute, watchEvents } from '@test/renderStack';
import { runService } from '@test/service';
import { settled } from '@test/settled';

/**
 * The member who is signed in unless a test calls `resetPostAndSignInAs` again, with another ID
 * or, for a guest, with none.
 */
const HONG = 1;
const FORUM = { id: 1, title: '전체 게시판' };
/**
 * The path takes whatever topic a test opens the post with. `fields` is spread last, so it can
 * also remove a default: `title: undefined` in posts 5 and 6 leaves them without a title.
 */
const post = (id: number, fields: object) =>
  createRoute('main', 'GET', `v7/community/:type/${id}`, () =>
    answerWithData({ id_contents: id, title: '제목', forum: FORUM, ...fields }),
  );
/**
 * Three ways in which a load can fail: an error status, a successful reply without a post in it,
 * and a web page where data is expected. The test of the retry button goes through the same three
 * IDs.
 */
const BROKEN: [number, ServiceReply][] = [
  [11, refuse(500, '오류')],
  [12, answerWithData({})],
  [13, answerWithHtml('<p>점검 중</p>')],
];
/**
 * The title '링크' is the text that the test of post 1 looks for between '앞' and '뒤'.
 */
const link = (address: string) => ({
  type: 'link',
  payload: { 4: { data: { title: '링크', link: address } } },
});

/**
 * The executor of a promise runs at once, so this function is set before any test starts. A
 * promise settles only once: after the call, post 1168 is answered without delay for the rest of
 * the run, so only one test can rely on the wait.
 */
let answerSlowPost: () => void;
const slowPost = new Promise<void>((answer) => (answerSlowPost = answer));
/**
 * Post 1 mixes good parts with a null, an image without data and a bare video. The tests expect
 * the good parts in order and '평문' nowhere, so `extra` must win over `contents`, and a bad part
 * must not take the others with it.
 */
const service = runService({
  overrides: [
    post(1, {
      type: 13,
      contents: '평문',
      extra: JSON.stringify([
        { type: 'text', content: '앞' },
        null,
        { type: 'image', payload: {} },
        { type: 'video' },
        link('https://example.com/a'),
        { type: 'text', content: '뒤' },
      ]),
    }),
    post(2, { type: 41, title: null, price: 35_000_000, review_item: [{ rating: 4.25 }, { rating: 3.25 }] }),
    post(3, { type: 29, id_cargrade: 7, car_brand: '기아', car_model: 'K5', car_price: 1, state: 6 }),
    post(4, { type: 30, user_brand: null, images: null }),
    post(5, { title: undefined, open_yn: 'N' }),
    post(6, { title: undefined, report_delete_yn: 'Y' }),
    createRoute('main', 'POST', 'v7/community/13/4/like', () => refuse(500, '오류')),
    createRoute('main', 'GET', 'v7/community/13/1168', async () => {
      // Keeps the screen of post 1168 open while the store still holds the post below it.
      await slowPost;
      return answerWithData({ id_contents: 1168, type: 13, title: '제목', forum: FORUM });
    }),
    ...BROKEN.map(([id, reply]) => createRoute('main', 'GET', `v7/community/13/${id}`, () => reply)),
  ],
});

const events = watchEvents();
/**
 * The spy still calls the real function and only records the calls. The tests that compare the
 * complete list of calls need the `mockClear` in `beforeEach`.
 */
const toast = jest.spyOn(Toast, 'show');
jest.spyOn(pushMessaging, 'getPermissionStatus').mockResolvedValue(AUTHORIZED);
/**
 * A text with an inserted value has several children, such as '249' and '명', so they are joined
 * before the comparison. The result follows the order on the screen.
 */
const texts = () => screen.getAllByText(/\S/).map(({ children }) => children.join(''));
const writes = () => listCommunityWrites(service.current);

beforeEach(() => {
  resetPostAndSignInAs(HONG);
  toast.mockClear();
  // Empties the array in place instead of replacing it. This comes after the sign-in, so that
  // requests caused by the reset don't count for the test.
  service.current.requests.length = 0;
});

describe('the content of a post', () => {
  // Each row has the topic, the post and some of its texts from top to bottom. For post 2, the
  // ratings 4.25 and 3.25 are expected as '4.3점' and '3.25점': only the first is rounded to one
  // decimal.
  test.each([
    [12, 1037, ['예산', '1500', 'VS 차량비교', '249명', '53%(131명)', '47%(118명)']],
    [11, 1084, ['총점', '최종 거래가', '41,640,000', '성능', '디자인', '옵션', '유지관리']],
    [41, 2, ['4.3점', '프로모션가', '35,000,000', '성능', '3.25점']],
    [26, 1004, ['시그니처', '별점', '5점']],
    [32, 1062, ['접이식 트렁크 정리함 60L', '실내용품', '총점', '장점', '단점', '정리함 크기 비교표']],
    [27, 1020, ['벤츠 영도 전시장', '총점', '장점', '단점']],
    [42, 1047, ['외장색상', '크리미 화이트 펄', '내장색상', '옵시디언 블랙']],
    [30, 1010, ['안녕하세요. 카브린 리콜 알리미 입니다.', '리콜 대상 차량은 총 12,345대 입니다.']],
    [13, 1, ['앞', '링크', '뒤']],
  ])('with topic %i (post %i) shows its texts in the right order', async (type, contentId, expected) => {
    await openPost({ type, contentId });
    // Allows any number of other lines between two expected texts: '249명' and '53%(131명)' become
    // `249명\n(.*\n)*53%\(131명\)`. Without the backslashes, the parentheses would form a group and
    // not match the ones on the screen.
    const inOrder = expected.map((text) => text.replace(/[().]/g, '\\$&')).join('\\n(.*\\n)*');
    expect(texts().join('\n')).toMatch(new RegExp(inOrder));
  });

  test.each([
    [13, 1, /평문/],
    [41, 1001, /총점|프로모션가/],
    [41, 2, /디자인|연비|null/],
    [30, 4, /undefined|NaN|null/],
  ])('with topic %i (post %i) does not contain %s', async (type, contentId, absent) => {
    await openPost({ type, contentId });
    // Proves that the post has arrived. On an empty screen, the next check would pass for any
    // text.
    expect(getPostState().communityDetailData.id_contents).toBe(contentId);
    expect(texts().join('\n')).not.toMatch(absent);
  });

  test('has the heading and the number of HOT posts that the remote variables ask for', async () => {
    // The store outlives this test, so the variables are kept here and put back in the last line.
    const { variable } = store.getState().orvik;
    store.dispatch(
      handleOrvikVariableSetAction({
        forum: { enabled: false },
        community: { detail: { hotArticle: { items: 5 } } },
      }),
    );
    await openPost({ type: 30, contentId: 1010 });
    expect(screen.getByText('리콜 알리미')).toBeOnTheScreen();
    expect(screen.getAllByText('HOT')).toHaveLength(5);
    act(() => void store.dispatch(handleOrvikVariableSetAction(variable)));
  });

  test('shows a dialog for a discontinued car instead of opening its page', async () => {
    await openPost({ type: 29, contentId: 3 });
    await press(/기아 K5/);
    expect(await screen.findByText('이전 연식 차량')).toBeOnTheScreen();
    expect(topRoute()[0]).toBe('CommunityDetail');
  });

  test('with a car photo also shows six other photos, which open above the post', async () => {
    await openPost({ type: 13, contentId: 1125 });
    await settled();
    // `getQueriesData` finds every query whose key starts with this one and returns pairs of key
    // and data, hence `list[0]![1]` below.
    const list = queryClient.getQueriesData<{ result: { title: string }[] }>({
      queryKey: ['community/home/contents'],
    });
    const titles = list[0]![1]!.result.map(({ title }) => title);
    const tiles = () => titles.filter((title) => screen.queryByLabelText(title));
    await waitFor(() => expect(tiles()).toHaveLength(6));
    // Gives the next line its meaning: the title is in the loaded list, so its absence from the
    // tiles shows that it was left out on purpose.
    expect(titles).toContain('10년 만에 드림카');
    expect(tiles()).not.toContain('10년 만에 드림카');

    await press(tiles()[0]!, 0);
    await settled();
    await press('뒤로 가기');
    // The first post is back with its own parameters, so the photo was opened above it and did not
    // replace it.
    expect(topRoute()).toEqual(['CommunityDetail', { type: 13, contentId: 1125 }]);
    await settled();
  });

  test('hides a photo that cannot be loaded, and shows it when it can be loaded later', async () => {
    await openPost({ type: 13, contentId: 1125 });
    const photos = () => screen.queryAllByLabelText('사진 크게 보기');
    const count = photos().length;
    // Reports the failure by hand to the image inside the first photo button.
    fireEvent(within(photos()[0]!).UNSAFE_getAllByType(Image)[0]!, 'error');
    expect(photos()).toHaveLength(count - 1);
    // Covers the post with another one and returns, after which the hidden photo must be back.
    await actAndSettle(() => push('CommunityDetail', { type: 13, contentId: 3 }));
    await actAndSettle(navigateGoBack);
    expect(photos()).toHaveLength(count);
    await settled();
  });
});

describe('opening a post', () => {
  // One event name stands here twice, before and after the one with the topic. The test compares
  // complete lists, so a missing, additional or reordered event fails it.
  const OPENED = ['view_comm_detail', 'view_comm_detail_freeTopic', 'view_comm_detail'];

  test.each([
    ['13', '1132', 'freeTopic', [...OPENED, 'view_community_post_detail']],
    ['13', '1100', 'freeTopic', [...OPENED, 'view_ridarazadi_post_detail']],
    ['13', '1137', 'freeTopic', [...OPENED, 'view_cafe_detail_post']],
    ['13', '1125', 'bestshot', [...OPENED, 'view_community_post_detail']],
    ['30', '1010', undefined, ['view_community_post_detail']],
  ])('logs each event once for the link to %s/%s', async (type, contentId, topic, names) => {
    await openPost({ type, contentId, from: 'push' });
    expect(events().map(([name]) => name)).toEqual(names);
    // The IDs in the table are strings, as in a link, but the event must carry a number: '1132'
    // becomes 1132. `toEqual` ignores undefined properties, so the row without a topic also passes
    // if the event has no `topic` at all.
    expect(events().at(-1)![1]).toEqual({ topic, contentId: Number(contentId), from: 'push' });
  });

  test('loads the post and its lists once, and again when another member signs in', async () => {
    const reads = () => {
      const { requests } = service.current;
      const paths = requests.map(({ method, url }) => `${method} ${url.pathname}${url.search}`);
      // The prefix covers the post and the lists below its address. Sorting makes the comparison
      // independent of the order in which parallel requests start.
      return paths.filter((path) => path.startsWith('GET /v7/community/13/1132')).sort();
    };
    await openPost({ type: 13, contentId: 1132 });
    await settled();
    const once = reads();
    expect(once).toHaveLength(4);
    // Four different addresses among four requests: nothing was loaded twice.
    expect(new Set(once).size).toBe(4);

    service.current.requests.length = 0;
    await actAndSettle(() => resetPostAndSignInAs(2));
    expect(reads()).toEqual(once);
  });

  test('without an ID closes the screen at once, and sends no request', async () => {
    const report = jest.spyOn(errorReporter, 'captureMessage').mockImplementation();
    await openPost({ type: 13 });
    expect(toast).toHaveBeenCalledWith('게시글 정보를 가져올 수 없습니다. \n나중에 다시 시도해 주세요.');
    expect(report).toHaveBeenCalledTimes(1);
    expect(topRoute()[0]).toBe('Main');
    expect(service.current.requests).toEqual([]);
  });

  // Where the button leads depends on both the state and the origin: hidden post 1028 opens
  // MyPoint from a push but Main from home, while deleted post 1091 opens Main even from a push.
  // An ID that is unknown or not a number counts as deleted.
  test.each([
    [1091, 'push', '삭제 처리된 글입니다.', 'Main'],
    [1028, 'home', '신고에 의해 숨김 처리된 글입니다.', 'Main'],
    [5, 'home', '삭제 처리된 글입니다.', 'Main'],
    [6, 'home', '신고에 의해 숨김 처리된 글입니다.', 'Main'],
    [1028, 'push', '신고에 의해 숨김 처리된 글입니다.', 'MyPoint'],
    [99999, 'home', '삭제 처리된 글입니다.', 'Main'],
    ['abc', 'push', '삭제 처리된 글입니다.', 'Main'],
  ])(
    'shows only a dialog if post %s is gone (from %s): "%s". Its button opens %s',
    async (contentId, from, notice, next) => {
      await openPost({ type: 13, contentId, from });
      // Compares all texts on the screen, so no part of the post may show behind the dialog.
      expect(texts()).toEqual([notice, '확인']);
      expect(toast).not.toHaveBeenCalled();
      await press('확인');
      expect(topRoute()[0]).toBe(next);
    },
  );

  test.each([11, 12, 13])(
    'shows a button that tries again if post %s could not be loaded',
    async (contentId) => {
      await openPost({ type: 13, contentId });
      // Drops the requests of the first load. Otherwise the check below would pass without a
      // retry.
      service.current.requests.length = 0;
      await press('다시 시도하기');
      await settled();
      expect(service.current.requests.map(({ url }) => url.pathname)).toContain(
        `/v7/community/13/${contentId}`,
      );
    },
  );
});

describe('a post that was opened above another post', () => {
  test('has no alarm button and no menu, and sends no like, while the store still has the other post', async () => {
    await openPost({ type: 13, contentId: 1132 });
    expect(screen.getByLabelText('게시글 메뉴')).toBeOnTheScreen();
    await actAndSettle(() => push('CommunityDetail', { type: 13, contentId: 1168 }));
    await waitFor(() =>
      expect(getPostState().commentData.infos && getPostState().bestCommentData.infos).toBeDefined(),
    );
    expect(screen.queryByLabelText(/게시글 메뉴|댓글 알림/)).toBeNull();
    // The store still holds post 1132 here, so a like sent now could go to the wrong post. The
    // next check expects that no request has started.
    await press(/게시글 좋아요/);
    expect(getPostState()).toMatchObject({
      isContentLikeRequest: false,
      communityDetailData: { id_contents: 1132 },
    });
    // No second tap follows. The tap from above must wait for the post and then go out once, for
    // 1168 and not for 1132.
    answerSlowPost();
    await settled();
    expect(screen.getByLabelText('게시글 메뉴')).toBeOnTheScreen();
    await waitFor(() => expect(writes()).toEqual([['POST 13/1168/like', { is_like: 'Y' }]]));
  });

  test('does not change what the user sees after going back to the first post', async () => {
    ignoreNextWarning();
    await openPost({ type: 13, contentId: 1132 });
    await press(/장모님이/);
    await settled();
    expect(topRoute()[1]).toMatchObject({ contentId: 1149, from: 'related_article_list_HOT' });
    expect(screen.queryByText('케이블 걸어 두기 제발요')).toBeNull();
    await press('댓글 알림 켜기');
    await settled();
    expect(writes()).toEqual([['POST 13/1149/push', { push: 'Y' }]]);

    // Uses plain `act` to look at the moment right after going back: the store still holds post
    // 1149, but the screen must already show the texts of 1132.
    act(navigateGoBack);
    expect(getPostState().communityDetailData.id_contents).toBe(1149);
    expect(screen.getByText(/^전기차 충전 예절/)).toBeOnTheScreen();
    expect(screen.getAllByText('케이블 걸어 두기 제발요')).toHaveLength(2);
    await settled();
    expect(screen.getByLabelText('댓글 알림 끄기')).toBeOnTheScreen();

    await press('뒤로 가기');
    await waitFor(() => expect(getPostState().isAlarmOn).toBe(false));
  });
});

describe('the action bar', () => {
  test('changes the number of likes at once, also in the list from which the post was opened', async () => {
    // The same post is on two pages. `pageParamsKey: 1` names the second, so only its number may
    // change: with a step of 1, the pages hold 7 and 8.
    const list = (likes: number) => ({
      pages: [
        { result: [{ id_contents: 1149, like_cnt: 7 }] },
        { result: [{ id_contents: 1149, like_cnt: likes }] },
      ],
    });
    queryClient.setQueryData(['posts'], list(7));
    const opener = { queryKey: ['posts'], pageParamsKey: 1, from: 'related_article_list_HOT' };
    await openPost({ type: '13', contentId: '1149', ...opener });
    const { is_like, like_cnt = 0 } = getPostState().communityDetailData;
    // A post that the user already likes loses a like with the tap, so the expected direction
    // comes from the loaded data.
    const step = is_like === 'Y' ? -1 : 1;
    await press(/게시글 좋아요/);
    expect(screen.getByLabelText(new RegExp(`게시글 좋아요.*, ${like_cnt + step}개`))).toBeOnTheScreen();
    expect(queryClient.getQueryData(['posts'])).toEqual(list(7 + step));
    expect(events().at(-1)).toEqual(['community_post_like_click', { action: '좋아요', from: 'HOT글 숏컷' }]);
    // Lets the request finish, so that it can't reach into the next test.
    await waitFor(() => expect(getPostState().isContentLikeRequest).toBe(false));
  });

  // The like route of post 4 answers with an error. Two quick taps must also end with a single
  // toast and the original 7 likes.
  test.each([1, 2])(
    'restores the number of likes in that list if the request fails after %i taps',
    async (taps) => {
      const list = { pages: [{ result: [{ id_contents: 4, like_cnt: 7 }] }] };
      queryClient.setQueryData(['posts'], list);
      await openPost({ type: 13, contentId: 4, queryKey: ['posts'], pageParamsKey: 0 });
      for (let tap = 0; tap < taps; tap++) await press(/게시글 좋아요/);
      await waitFor(() => expect(getPostState().isContentLikeRequest).toBe(false));
      expect(toast.mock.calls).toEqual([['서버 오류']]);
      expect(queryClient.getQueryData(['posts'])).toEqual(list);
    },
  );

  test('refuses a like for a post of the user', async () => {
    await openPost({ type: 13, contentId: 1059 });
    const { is_like } = getPostState().communityDetailData;
    await press(/게시글 좋아요/);
    expect(toast).toHaveBeenCalledWith('본인 글에는 좋아요를 할 수 없습니다.');
    expect(getPostState()).toMatchObject({ isContentLikeRequest: false, communityDetailData: { is_like } });
  });

  test('shares the address that a cafe post has on the mobile website', async () => {
    const open = jest.spyOn(shareSheet, 'open').mockResolvedValue({ outcome: 'copied' });
    await openPost({ type: 13, contentId: 1137 });
    await press('공유하기');
    expect(open.mock.calls[0]![0]).toMatch(
      /^물자국 지우는 법 정리\nhttp:\/\/m\.\S+\/community\/13\/1137\?from=share$/,
    );
    expect(events().at(-1)).toEqual(['cafe_detail_post_share_click', { action: '공유하기' }]);
  });
});

describe('the vote', () => {
  // Picks the total, such as '249명', and the share of each car, such as '53%(131명)'.
  const shares = () => texts().filter((text) => /^\d+(%\(\d+)?명/.test(text));

  /** Presses the button until the dialog opens. Right after a vote, a press counts as part of a double tap. */
  const askAbout = (car: string, button: RegExp) =>
    waitFor(async () => {
      await press(button);
      expect(screen.getByText(`${car}의 투표를 취소하시겠습니까?`)).toBeOnTheScreen();
    });

  test('is sent, changed and withdrawn with one request each, and survives a double tap, a like, a tap on the bell and a reload', async () => {
    resetPostAndSignInAs(3);
    await openPost({ type: 12, contentId: 1037 });
    const { tg1_id_cargrade: left, tg2_id_cargrade: right } = getPostState().communityDetailData;
    await press(/아반떼, 투표하기/);
    // Presses again right after the vote. This must count as a double tap and not open the dialog
    // that withdraws the vote.
    await press(/아반떼, 투표 완료/);
    expect(screen.queryByText(/취소하시겠습니까/)).toBeNull();
    await press(/게시글 좋아요/);
    await press('댓글 알림 켜기');
    // One vote was added to the second car: 131 of 250 is 52.4%, shown as 52%, and 119 of 250 is
    // 47.6%, shown as 48%.
    const withVote = ['250명', '52%(131명)', '48%(119명)'];
    expect(shares()).toEqual(withVote);
    // The reloaded numbers include the vote.
    await actAndSettle(
      () => void store.dispatch(handleCommunityDetailDataLoadAction({ type: 12, id: 1037 })),
    );
    expect(shares()).toEqual(withVote);

    // Pressing the other car asks about the current vote first. Confirming moves the vote, so the
    // total stays at 250 while 131 and 119 become 132 and 118.
    await askAbout('아반떼', /모닝, 투표하기/);
    await press('투표 취소하기');
    expect(shares()).toEqual(['250명', '53%(132명)', '47%(118명)']);

    // The first dialog must be gone before the next one is awaited.
    await waitFor(() => expect(screen.queryAllByText('닫기').length).toBe(0));
    await askAbout('모닝', /모닝, 투표 완료/);
    await press('투표 취소하기');
    expect(shares()).toEqual(['249명', '53%(131명)', '47%(118명)']);
    // Five writes: the like, the bell and three for the vote. Moving the vote takes a single 'Y'
    // for the new car, without an 'N' for the old one.
    await waitFor(() => expect(writes()).toHaveLength(5));
    expect(
      writes()
        .filter(([request]) => request === 'POST 12/1037/vs_vote')
        .map(([, body]) => body),
    ).toEqual([
      { id_cargrade: right, is_vote: 'Y' },
      { id_cargrade: left, is_vote: 'Y' },
      { id_cargrade: left, is_vote: 'N' },
    ]);
  });
});

// Includes the vote, both kinds of like, the menus, the bell and the comment field. Each must lead
// to the login before anything is written.
test.each([
  /아반떼, 투표하기/,
  /게시글 좋아요/,
  /댓글 좋아요/,
  /댓글 달기/,
  '댓글 메뉴',
  '게시글 메뉴',
  '댓글 알림 켜기',
  '댓글을 작성해 주세요',
])('for a guest, the button %s opens the login', async (name) => {
  resetPostAndSignInAs();
  await openPost({ type: 12, contentId: 1037 });
  await press(name);
  expect(topRoute()).toMatchObject(['Auth', { params: { from: 'community_detail' } }]);
  expect(writes()).toEqual([]);
});

describe('the menu of a post', () => {
  test('opens the editor for the author', async () => {
    await openPost({ type: 13, contentId: 1059 });
    await press('게시글 메뉴');
    await press('수정하기');
    expect(topRoute()).toEqual([
      'CommunityWrite',
      { from: 'community_detail', editedType: 13, editedId: 1059 },
    ]);
  });

  test('does not open the editor for a restored review', async () => {
    resetPostAndSignInAs(15);
    await openPost({ type: 41, contentId: 1001 });
    await press('게시글 메뉴');
    await press('수정하기');
    expect(await screen.findByText('수정할 수 없는 글')).toBeOnTheScreen();
    expect(topRoute()[0]).toBe('CommunityDetail');
  });

  test('only lets the author delete a stock inquiry, after a dialog that opens when the menu has closed', async () => {
    resetPostAndSignInAs(33);
    await openPost({ type: 42, contentId: 1047 });
    await press('게시글 메뉴');
    expect(screen.queryByText('수정하기')).toBeNull();
    await press('삭제하기');
    await screen.findByText('삭제하시겠습니까?');
    // A second '취소' would mean that the menu is still open behind the dialog. The row in the menu
    // and the button in the dialog also share the label '삭제하기', so the next press needs the menu
    // to be closed.
    expect(screen.getAllByText('취소')).toHaveLength(1);
    await press('삭제하기');
    await waitFor(() => expect(writes()).toEqual([['DELETE 42/1047', undefined]]));
  });

  test('asks the owner of a cafe to confirm that the post will be hidden', async () => {
    const popup = jest.spyOn(Popup, 'show');
    resetPostAndSignInAs(18);
    await openPost({ type: 13, contentId: 1136 });
    await press('게시글 메뉴');
    expect(screen.queryByText('사용자 차단')).toBeNull();
    await press('콘텐츠 신고 및 숨김');
    await waitFor(() =>
      expect(popup).toHaveBeenCalledWith(expect.objectContaining({ title: '게시글 신고 및 숨김' })),
    );
    // Runs the handler that was passed to the popup instead of pressing its button. Only this
    // confirmation may send the report and leave the post.
    await actAndSettle(popup.mock.calls[0]![0].rightButtonPressed!);
    await settled();
    expect(writes()).toEqual([['POST 13/1136/report', undefined]]);
    expect(topRoute()[0]).toBe('Main');
  });
});

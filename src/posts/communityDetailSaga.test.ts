/*
 * Checks the post screens' state from action to outcome: a test dispatches slice actions, the
 * sagas and workers send requests to a test service, and the checks read the store, the logged
 * requests and the toasts. The two imports without names bring in the workers that `runLazyWorker`
 * runs for comments and reactions. All tests share one store and one service, so `beforeEach`
 * signs out and in again, clears the device storage and empties the request log. Time is faked: a
 * like that is held back goes out when a test advances the clock, while `settled` waits for
 * requests that are already running.
 */
import { AxiosError, type AxiosResponse } from 'axios';

import { apiClient } from '@/core/api/http';
import { queryClient } from '@/core/api/query';
import {
  expireSessionAction,
  handleCleanUpAction,
  memberLeftAction,
  successLoginAction,
} from '@/core/session/authSlice';
import { removeFormerMemberData } from '@/core/session/watchMember';
import { storage } from '@/core/state/storage';
import * as remoteConfig from '@/integrations/firebase/firebaseService';
import { store } from '@/shell/store';
import { UNKNOWN_OUTCOME_TEXT } from '@/ui/overlays/showFailure';
import { Toast } from '@/ui/overlays/Toast';
import { UPLOAD_FAILED, isUploading } from '@/ui/pictures/upload';
import { answerWithHtml, answerWithData, createRoute, refuse } from '@service/http';
import { runService } from '@test/service';
import { sessionOf } from '@test/signInAs';
import { untilState } from '@test/untilState';

import { getCommentDraftKey } from './commentDrafts';
import { communityDetailSlice, type CommentWrite } from './communityDetailSlice';
import { ownCommentTracker } from './sendComment';
import './commentWorkers';
import './reactionWorkers';

const { actions } = communityDetailSlice;
const { dispatch } = store;

/**
 * The posts differ in type as well as ID, so a mix-up shows in the URL: 13/1005 against 41/1001.
 */
const [POST, OTHER_POST] = [
  { type: 13, id: 1005 },
  { type: 41, id: 1001 },
];
/**
 * The fields that actions about a comment share. They name the post `contentId`, while actions
 * about the post itself call it `id`, so this can't replace `POST`.
 */
const ON_POST = { type: 13, contentId: 1005, order: 'like' } as const;

/**
 * The draft of a new comment directly on post 1005. A reply in a thread has a different key,
 * because `threadId` is part of it.
 */
const COMPOSER = getCommentDraftKey({ contentId: 1005 }, 'new');

/**
 * Builds a comment without likes, in the field names of the service. `infos` holds the replies,
 * which makes the comment the root of a thread.
 */
const comment = (id_comment_info: number, id_user: number, infos?: object[]) => ({
  id_comment_info,
  id_user,
  like_cnt: 0,
  like_yn: 'N',
  infos,
});

/**
 * While this is true, the routes made with `whileAlive` cut the connection instead of answering.
 */
let isLineDead = false;
/**
 * The flag is read when a request arrives and not when the route is created, so a test can load
 * its data first and lose the connection afterwards.
 */
const whileAlive = (data: object) => () => (isLineDead ? { isCutOff: true } : answerWithData(data));

/** The next answer about the post with the ID 8 waits for this promise. */
let slowAnswer: Promise<void> | undefined;
/**
 * What the service has saved for post 8. The POST routes below change it and `beforeEach` doesn't
 * reset it, so a test about this post should check a flag that no earlier test has set.
 */
const reactions = { is_like: 'N', is_push: 'N' };

const service = runService({
  overrides: [
    createRoute('main', 'GET', 'v7/community/13/8', async () => {
      // The answer copies `reactions` before it waits. A like that arrives during the wait is
      // therefore missing from it, just as in a slow answer from before the like.
      const answer = answerWithData({ id_contents: 8, ...reactions });
      const held = slowAnswer;
      // Cleared before the wait, so that one request is held and later ones pass. It also tells
      // the test that the request has arrived.
      slowAnswer = undefined;
      await held;
      return answer;
    }),
    createRoute('main', 'GET', 'v7/community/13/8/comment', () => answerWithData({ infos: [] })),
    createRoute(
      'main',
      'POST',
      'v7/community/13/8/like',
      ({ body }) => (Object.assign(reactions, body), answerWithData({})),
    ),
    createRoute(
      'main',
      'POST',
      'v7/community/13/8/push',
      () => ((reactions.is_push = 'Y'), answerWithData({})),
    ),
    createRoute(
      'main',
      'GET',
      'v7/community/13/7',
      whileAlive({ id_contents: 7, is_like: 'N', like_cnt: 4 }),
    ),
    createRoute('main', 'POST', 'v7/community/13/7/like', whileAlive({})),
    createRoute('main', 'POST', 'v7/community/13/7/push', whileAlive({})),
    createRoute('main', 'GET', 'v7/community/13/7/comment', whileAlive({ infos: [comment(1, 12)] })),
    createRoute('main', 'POST', 'v7/community/13/7/comment/1/like', whileAlive({})),
    createRoute('main', 'GET', 'v7/community/13/1', () => answerWithData({ title: '글', extra: '[{' })),
    createRoute('main', 'GET', 'v7/community/13/2', () => answerWithData(null)),
    createRoute('main', 'GET', 'v7/community/13/3', () => answerWithHtml('<p>점검 중</p>')),
    createRoute('main', 'GET', 'v7/community/13/6', () => refuse(500, '오류')),
    createRoute('main', 'GET', 'v7/community/13/4', () =>
      answerWithData({ title: '글', extra: '[{"type":"text","content":"가"}]' }),
    ),
    createRoute('main', 'POST', 'v7/community/13/2/comment', () => refuse(403, '폐쇄된 카페입니다.')),
    createRoute('main', 'POST', 'v7/community/13/3/comment', () => answerWithHtml('<p>점검 중</p>')),
    createRoute('main', 'GET', 'v7/community/13/9/comment', ({ query }) => {
      // Pages 1 and 2 have one comment, whose ID is the page number. Later pages are empty, and
      // page 66 fails. The total of 100 fits this: at 50 comments a page, page 2 is the last.
      const current_page = Number(query.get('page'));
      if (current_page === 66) return refuse(500, '오류');
      return answerWithData({
        current_page,
        total_comment_count: 100,
        infos: current_page > 2 ? [] : [comment(current_page, 12)],
      });
    }),
    createRoute('main', 'POST', 'v7/community/13/9/comment/:id/like', () => answerWithData({})),
    createRoute('main', 'GET', 'v7/community/13/5/comment', () =>
      answerWithData({
        current_page: 2,
        infos: [comment(1, 123), comment(2, 12, [comment(3, 123), comment(4, 1234), comment(5, 12)])],
      }),
    ),
    createRoute('main', 'POST', 'v7/community/13/5/comment/:id/like', () => answerWithData({})),
  ],
});

/**
 * A function and not a constant, because a change replaces the state object. A stored result would
 * keep showing the old state.
 */
const detail = () => store.getState().communityDetail;
/**
 * Waits until no state field whose name ends in `Fetching`, `Request` or `Requesting` is set, such
 * as `isCommentDataFetching` or `isContentLikeRequest`. A new request flag must follow this
 * naming, or the tests go on too early.
 */
const settled = () =>
  untilState(
    () => !Object.entries(detail()).some(([name, value]) => /(Fetching|Request(ing)?)$/.test(name) && value),
  );
/**
 * The comma expression dispatches first and calls `settled` afterwards, so the wait begins when
 * the reducers have already handled the action.
 */
const run = (action: Parameters<typeof dispatch>[0]) => (dispatch(action), settled());
/**
 * Returns the requests since the previous call and empties the log, which is why some tests call
 * it just to forget the loads of their setup. The common prefix is cut:
 * `/v7/community/13/1005/comment` becomes `13/1005/comment`, while a path outside it stays whole.
 */
const sent = () =>
  service.current.requests
    .splice(0)
    .map(({ method, url }) => `${method} ${url.pathname.replace('/v7/community/', '')}${url.search}`);
const signIn = (email: string) => dispatch(successLoginAction(sessionOf(email)));

const write = (draftKey: string, text: string) =>
  dispatch(actions.handleCommentChangeAction({ draftKey, change: { text } }));

/**
 * A spy without an implementation of its own still calls the real method, so toasts and requests
 * work as usual and are recorded as well.
 */
const toast = jest.spyOn(Toast, 'show');
const isBlockingOn = jest.spyOn(remoteConfig, 'getRemoteBooleanValue');
const request = jest.spyOn(apiClient, 'request');

beforeEach(async () => {
  // These three stay real because promises and the service's answers must go on while the clock
  // stands still. The loops that wait with `setImmediate` would hang otherwise.
  jest.useFakeTimers({ doNotFake: ['setImmediate', 'nextTick', 'queueMicrotask'] });
  // Forgets the recorded calls but keeps the implementations, so the return value that a test gave
  // to `isBlockingOn` has to be set back separately.
  jest.clearAllMocks();
  isBlockingOn.mockReturnValue(false);
  // The former member leaves before the new login, so that the test doesn't begin with that
  // member's posts and drafts.
  dispatch(handleCleanUpAction());
  dispatch(memberLeftAction());
  signIn('new@example.com');
  await storage.clear();
  // Drops the requests logged so far, including those of the login.
  sent();
});
afterEach(() => jest.useRealTimers());

describe('loading', () => {
  test.each([
    ['a body that is no JSON', 1],
    ['no record', 2],
    ['an HTML page', 3],
    ['a refusal', 6],
  ])('after %s the post is empty and a toast appears, and the next load works', async (_, id) => {
    // Fills the store with a valid post first, so that the empty object below proves a change.
    // From the second row on, it also proves that the saga has survived the failure of the row
    // before.
    await run(actions.handleCommunityDetailDataLoadAction({ type: 13, id: 4 }));
    expect(detail().communityDetailData.mixedContent).toEqual([{ type: 'text', content: '가' }]);
    await run(actions.handleCommunityDetailDataLoadAction({ type: 13, id }));
    // The failure reducer keeps a post if it is the one whose comments are loaded. No comments are
    // loaded here, so it takes this for a first load and leaves the post empty.
    expect(detail().communityDetailData).toEqual({});
    expect(toast.mock.calls).toEqual([['서버 오류']]);
  });

  // User 123 wrote comments 1 and 3, and comment 5 is blocked by its ID, which leaves 2 and 4. In
  // the second row, one stored value is no JSON and the other is no list, so nothing is hidden. In
  // the third, the lists are valid but blocking is off.
  test.each([
    [true, '[123]', '[5]', [2, 4]],
    [true, '{no', '7', [1, 2, 3, 4, 5]],
    [false, '[123]', '[5]', [1, 2, 3, 4, 5]],
  ])(
    'with blocking %s, blocked users %s and blocked comments %s, the comments %j are shown',
    async (isOn, users, comments, left) => {
      isBlockingOn.mockReturnValue(isOn);
      await storage.setItem('blockedUsers', users);
      await storage.setItem('blockedComments', comments);
      await run(actions.handleCommentDataLoadAction({ type: 13, id: 5 }));
      // Puts the replies right after their root, so the IDs come out as 1, 2, 3, 4, 5 if nothing
      // is hidden.
      const shown = detail().commentData.infos!.flatMap((root) => [root, ...(root.infos ?? [])]);
      expect(shown.map(({ id_comment_info }) => id_comment_info)).toEqual(left);
    },
  );
});

describe('writing', () => {
  // `more` replaces whole fields. A test that passes its own `body` must therefore repeat the text
  // of the comment.
  const submit = (more: object) =>
    run(actions.handleCommentSubmitRequestAction({ ...ON_POST, body: { comment: '안녕' }, ...more }));

  test('a new comment reloads the page, clears its draft, turns the notifications on and scrolls 300 ms later', async () => {
    const scrollToEnd = jest.fn();
    // The reload after the comment should keep this order, so the comments are loaded with `like`
    // and not with the default.
    await run(actions.handleCommentDataLoadAction({ ...POST, order: 'like' }));
    sent();
    // Three drafts, of which one belongs to the comment that is sent. The others, for a thread of
    // the same post and for another post, must survive.
    write(COMPOSER, '안녕');
    write(getCommentDraftKey({ contentId: 1005, threadId: 1 }, 'new'), '답글');
    write(getCommentDraftKey({ contentId: 1001 }, 'new'), '다른 글');
    await submit({ scrollToEnd });
    // The post may be requested twice, if it was still loading when the notifications were turned on.
    expect([...new Set(sent())].sort()).toEqual([
      'GET /v7.1/user/comments?page=1',
      'GET 13/1005',
      'GET 13/1005/comment?page=1&page_per_count=50&order=like',
      'POST 13/1005/comment',
      'POST 13/1005/push',
    ]);
    expect(Object.values(detail().commentDrafts).map(({ text }) => text)).toEqual(['답글', '다른 글']);
    expect(detail().isAlarmOn).toBe(true);
    expect(detail().commentData.infos!.at(-1)!.comment).toBe('안녕');
    expect(toast.mock.calls).toEqual([['댓글이 작성되었습니다.']]);
    // 299 ms is the last moment before the scroll, and one more millisecond triggers it. The two
    // steps together pin the delay to exactly 300 ms.
    jest.advanceTimersByTime(299);
    expect(scrollToEnd).not.toHaveBeenCalled();
    jest.advanceTimersByTime(1);
    expect(scrollToEnd).toHaveBeenCalledTimes(1);
  });

  test('a thread shows a reply that is written, edited and deleted', async () => {
    await run(actions.handleCommentDataLoadAction(POST));
    const root = detail().commentData.infos![0]!.id_comment_info;
    // Reads the thread anew on each call, because every reload can replace the list.
    const replies = () => detail().commentDetailData.infos![0]!.infos!;
    // The thread has to be open before the reply is sent, since the checks below read
    // `commentDetailData` and not the page of comments.
    await run(actions.handleCommentDetailDataLoadAction({ ...POST, commentId: root }));
    // `id_comment_info` changes its role: for a reply it is the comment that is answered, for an
    // edit the comment that is edited. `commentId` is the thread in both cases, but for a deletion
    // it is the deleted comment, and `mainCommentId` is the thread.
    await submit({ commentId: root, body: { comment: '하나', id_comment_info: root } });

    const { id_comment_info } = replies().at(-1)!;
    await run(
      actions.handleCommentEditSubmitRequestAction({
        ...ON_POST,
        commentId: root,
        body: { comment: '둘', id_comment_info },
      }),
    );
    expect(replies().at(-1)!.comment).toBe('둘');

    await run(
      actions.handleCommentDeleteRequestAction({
        ...ON_POST,
        commentId: id_comment_info,
        mainCommentId: root,
      }),
    );
    // Without its last reply, the thread has `null` here and not an empty list.
    expect(replies()).toBeNull();
    // Skips the first toast, which belongs to the reply that was written.
    expect(toast.mock.calls.flat().slice(1)).toEqual(['댓글이 수정되었습니다.', '댓글이 삭제되었습니다.']);
  });

  test.each([
    ['a refusal', { contentId: 2 }, '폐쇄된 카페입니다.'],
    ['no answer', { contentId: 3 }, UNKNOWN_OUTCOME_TEXT],
    [
      'the deletion of its thread',
      { commentId: 1, body: { comment: '안녕', id_comment_info: 1 } },
      '댓글을 찾을 수 없습니다.',
    ],
  ])('after %s the comment stays in its draft, and a toast says why', async (_, more, toldWhy) => {
    // The defaults must match `ON_POST`, so that the key built here is the key of the comment that
    // `submit` sends. For the third row it is thread 1 of post 1005.
    const { contentId = 1005, commentId: rootId } = more as Partial<CommentWrite>;
    const draftKey = getCommentDraftKey({ contentId, threadId: rootId }, 'new');
    write(draftKey, '안녕');
    await submit(more);
    expect(detail().commentDrafts[draftKey]).toMatchObject({ text: '안녕' });
    expect(toast.mock.calls).toEqual([[toldWhy]]);
  });

  test('a comment is not sent again if the server has saved it and only the answer was lost', async () => {
    await run(actions.handleCommentDataLoadAction(POST));
    ownCommentTracker.prepare();
    // Waits until no query is running, so that whatever the tracker has fetched dates from before
    // the comment. The loop yields with the real `setImmediate`, as the fake clock doesn't advance
    // by itself.
    while (queryClient.isFetching()) await new Promise(setImmediate);
    write(COMPOSER, '안녕');
    // `send` is the spy itself. The replacement below is used up by the first call, so the inner
    // call reaches the real method and the service saves the comment before the timeout is thrown.
    // With a permanent replacement, it would call itself endlessly.
    const send = apiClient.request.bind(apiClient);
    request.mockImplementationOnce(async (config) => {
      await send(config);
      throw new AxiosError('timeout', AxiosError.ECONNABORTED);
    });
    await submit({});
    expect(detail().commentDrafts[COMPOSER]).toBeUndefined();
    expect(toast.mock.calls).toEqual([['댓글이 작성되었습니다.']]);
  });

  test('a comment that never arrived is not mistaken for an older comment with the same text', async () => {
    // Saves a comment with the same text first. A search by text alone would find this one and
    // take the lost comment for sent.
    await submit({});
    ownCommentTracker.prepare();
    while (queryClient.isFetching()) await new Promise(setImmediate);
    write(COMPOSER, '안녕');
    // Rejects without calling the real method, so the service never receives this comment.
    request.mockRejectedValueOnce(new AxiosError('timeout', AxiosError.ECONNABORTED));
    await submit({});
    expect(detail().commentDrafts[COMPOSER]).toMatchObject({ text: '안녕' });
    expect(toast.mock.calls).toEqual([['댓글이 작성되었습니다.'], [UNKNOWN_OUTCOME_TEXT]]);
    // After the unknown outcome, another attempt must really send the comment. The log is emptied
    // first, because it still contains the POST of the first comment.
    sent();
    await submit({});
    expect(sent()).toContain('POST 13/1005/comment');
  });

  test('a second tap sends no second comment', async () => {
    // Not awaited, so the first request is still running when `submit` dispatches the second. Both
    // have the key "1005 new", and `takeUnlessRunning` ignores the second.
    dispatch(actions.handleCommentSubmitRequestAction({ ...ON_POST, body: { comment: '한 번' } }));
    await submit({ body: { comment: '한 번' } });
    expect(sent().filter((line) => line === 'POST 13/1005/comment')).toHaveLength(1);
  });

  test('the comments stay after a failed reload', async () => {
    await run(actions.handleCommentDataLoadAction(POST));
    const { infos } = detail().commentData;
    // Dispatches the failure directly, which tests the reducer without a failing route.
    await run(actions.handleCommentDataFailureAction({ message: 'offline' }));
    // `toBe` asks for the same array and not just equal comments, so a copy would fail.
    expect(detail().commentData.infos).toBe(infos);
  });

  test("the server's message about a suspension stays until the next post is loaded", async () => {
    signIn('paused@example.com');
    await submit({});
    expect(detail().commentSubmitErrorData).toEqual({
      error_code: 206,
      message: expect.stringContaining('제한'),
    });
    // Loading a post calls `clearWriteErrors`. Without that, the message would appear under a post
    // that the member has just opened.
    await run(actions.handleCommunityDetailDataLoadAction(POST));
    expect(detail().commentSubmitErrorData).toBeNull();
  });

  test('a report is sent without a toast, because its screen confirms it', async () => {
    await run(actions.handleContentReportRequestAction(POST));
    expect([sent(), toast.mock.calls]).toEqual([['POST 13/1005/report'], []]);
  });
});

describe('likes', () => {
  const likePost = (post: typeof POST, is_like: 'Y' | 'N') =>
    dispatch(actions.handleContentLikeRequestAction({ ...post, body: { is_like } }));
  // Lists what went through `apiClient.request` since the test began. Unlike `sent`, it isn't
  // emptied by reading, so later checks have to skip the earlier likes. Loads don't show up in it.
  const likesSent = () => request.mock.calls.map(([{ url, data }]) => [url, data]);

  test('likes of a post are counted at once, and only the last tap is sent, 1500 ms later', async () => {
    await run(actions.handleCommunityDetailDataLoadAction(POST));
    const count = detail().communityDetailData.like_cnt!;
    likePost(POST, 'Y');
    expect(detail().communityDetailData).toMatchObject({ is_like: 'Y', like_cnt: count + 1 });
    // The second tap comes within the delay and starts it again: the like is sent 1900 ms after
    // the first tap, which is 1500 ms after the last.
    await jest.advanceTimersByTimeAsync(400);
    likePost(POST, 'N');
    await jest.advanceTimersByTimeAsync(1499);
    expect(likesSent()).toEqual([]);
    await jest.advanceTimersByTimeAsync(1);
    await settled();
    expect(likesSent()).toEqual([['v7/community/13/1005/like', { is_like: 'N' }]]);
    // The count went up by one with the first tap and down by one with the second, so it is back
    // at the loaded number.
    expect(detail().communityDetailData.like_cnt).toBe(count);
  });

  test.each([
    ['the same post stays liked', POST, { id_contents: 1005, is_like: 'Y' }],
    ['another post stays in the store', OTHER_POST, { id_contents: 1001, is_like: 'N' }],
  ])('when loaded before the like is sent, %s', async (_, next, held) => {
    await run(actions.handleCommunityDetailDataLoadAction(POST));
    likePost(POST, 'Y');
    // The service hasn't received the like yet and still answers with `N`. For the same post, the
    // pending like must win over that answer. For another post, it must not be applied at all.
    dispatch(actions.handleCommunityDetailDataLoadAction(next));
    // Waits for the post alone, because the like can't finish until the clock advances.
    await untilState(() => !detail().isCommunityDetailDataFetching);
    expect(detail().communityDetailData).toMatchObject(held);
    await jest.advanceTimersByTimeAsync(1500);
    await settled();
    expect(detail().communityDetailData).toMatchObject(held);
  });

  // The alarm is sent as `push`, but the post returns it as `is_push`, so each row names the flag
  // to check.
  test.each([
    ['like', 'is_like', actions.handleContentLikeRequestAction({ type: 13, id: 8, body: { is_like: 'Y' } })],
    ['alarm', 'is_push', actions.handleCommentPushRequestAction({ type: 13, id: 8, body: { push: 'Y' } })],
  ])(
    'a post that was requested before its %s was sent does not bring the old state back',
    async (_, flag, tap) => {
      await run(actions.handleCommentDataLoadAction({ type: 13, id: 8 }));
      await run(actions.handleCommunityDetailDataLoadAction({ type: 13, id: 8 }));
      let release!: () => void;
      // The function given to `Promise` runs at once, so `release` is set before anything can call
      // it.
      slowAnswer = new Promise((resolve) => (release = resolve));
      dispatch(actions.handleCommunityDetailDataLoadAction({ type: 13, id: 8 }));
      // The route clears `slowAnswer` after copying the old state. From here on, the held answer
      // is sure to be older than the tap.
      await service.current.waitFor(() => slowAnswer === undefined);
      dispatch(tap);
      await jest.advanceTimersByTimeAsync(1500);
      // `settled` would never return here, as the post is still being fetched until `release` is
      // called.
      await untilState(() => !detail().isContentLikeRequest && !detail().isCommentPushRequesting);
      release();
      await settled();
      expect(detail().communityDetailData).toMatchObject({ [flag]: 'Y' });
    },
  );

  test('a like of one post does not cancel the pending like of another post', async () => {
    likePost(POST, 'Y');
    likePost(OTHER_POST, 'Y');
    await jest.advanceTimersByTimeAsync(1500);
    // No post is loaded in this test, so it waits for the promises that the spy has recorded.
    await Promise.all(request.mock.results.map(({ value }) => value));
    expect(likesSent().map(([url]) => url)).toEqual([
      'v7/community/13/1005/like',
      'v7/community/41/1001/like',
    ]);
  });

  const likeComment = (commentId: number, is_like: 'Y' | 'N', contentId = 5) =>
    dispatch(actions.handleCommentLikeRequestAction({ ...ON_POST, contentId, commentId, body: { is_like } }));

  test.each([
    [['Y']], //
    [['Y', 'N']],
  ] as const)(
    'after the taps %j without a connection, likes and notifications are as the server has them',
    async (taps) => {
      await run(actions.handleCommunityDetailDataLoadAction({ type: 13, id: 7 }));
      await run(actions.handleCommentDataLoadAction({ type: 13, id: 7 }));
      isLineDead = true;
      // A tap changes the post's like, the comment's like and the alarm together, so one test
      // shows that all three return to the loaded values. In the second row the taps cancel each
      // other out, and the result must be the same.
      for (const is_like of taps) {
        likePost({ type: 13, id: 7 }, is_like);
        likeComment(1, is_like, 7);
        dispatch(actions.handleCommentPushRequestAction({ type: 13, id: 7, body: { push: is_like } }));
        expect(detail().isAlarmOn).toBe(is_like === 'Y');
      }
      await jest.advanceTimersByTimeAsync(1500);
      await settled();
      // Set back before the last checks, so that a failure there doesn't cut off the tests that
      // follow.
      isLineDead = false;
      expect(detail().communityDetailData).toMatchObject({ is_like: 'N', like_cnt: 4 });
      expect(detail().commentData.infos).toMatchObject([{ like_yn: 'N', like_cnt: 0 }]);
      expect(detail().isAlarmOn).toBe(false);
      expect(toast.mock.calls).toEqual([[UNKNOWN_OUTCOME_TEXT], [UNKNOWN_OUTCOME_TEXT]]);
    },
  );

  test('a withdrawn like is sent, although another comment is liked right afterwards', async () => {
    await run(actions.handleCommentDataLoadAction({ type: 13, id: 5 }));
    likeComment(4, 'Y');
    await settled();
    // The first like of comment 4 went out at once, but this second tap has to wait 500 ms. The
    // like of comment 1 must not replace it during the wait.
    likeComment(4, 'N');
    likeComment(1, 'Y');
    await settled();
    // The second root is comment 2 with the replies 3, 4 and 5, so index 1 is comment 4.
    expect(detail().commentData.infos![1]!.infos![1]).toMatchObject({ like_yn: 'N' });
    await jest.advanceTimersByTimeAsync(500);
    await settled();
    // Leaves out the first like of comment 4. The order of the other two doesn't matter.
    expect(likesSent().slice(1)).toEqual(
      expect.arrayContaining([
        ['v7/community/13/5/comment/4/like', { is_like: 'N' }],
        ['v7/community/13/5/comment/1/like', { is_like: 'Y' }],
      ]),
    );
  });

  test('a like of a reply is counted at once and reloads the shown page, and a second tap waits 500 ms', async () => {
    const like = (is_like: 'Y' | 'N') => likeComment(4, is_like);
    const reply = () => detail().commentData.infos![1]!.infos![1];
    // Page 2 and the order `like` differ from the defaults, so the reload below can't match by
    // accident.
    await run(actions.handleCommentDataLoadAction({ type: 13, id: 5, pageNum: 2, order: 'like' }));
    const [untouched] = detail().commentData.infos!;
    sent();
    like('Y');
    expect(reply()).toMatchObject({ like_yn: 'Y', like_cnt: 1 });
    await settled();
    expect(sent()).toEqual([
      'POST 13/5/comment/4/like',
      'GET 13/5/comment?page=2&page_per_count=50&order=like',
    ]);
    // The object of an unchanged comment stays the same, so that the comment doesn't render again.
    expect(detail().commentData.infos![0]).toBe(untouched);

    // Once the best comments are loaded, the reload after a like has to include them too, as the
    // last check shows.
    await run(actions.handleBestCommentDataLoadAction({ type: 13, id: 5 }));
    sent();
    like('N');
    expect(reply()).toMatchObject({ like_yn: 'N', like_cnt: 0 });
    await jest.advanceTimersByTimeAsync(499);
    expect(likesSent()).toHaveLength(1);
    await jest.advanceTimersByTimeAsync(1);
    await settled();
    expect(sent()).toContain('GET 13/5/comment?page=1&page_per_count=50&order=best');
  });
});

describe('the page of comments', () => {
  const load = (pageNum: number) =>
    run(actions.handleCommentDataLoadAction({ type: 13, id: 9, pageNum, order: 'default' }));

  // Page 5 is empty, so the total decides: 100 comments at 50 a page end on page 2. The success
  // reducer then stores 2 as the requested page, and later reloads ask for that one.
  test('is the last page with comments, if the requested page has none', async () => {
    await load(5);
    expect(detail().commentData).toMatchObject({ current_page: 2, infos: [{ id_comment_info: 2 }] });
    expect(sent()).toEqual(
      [5, 2].map((page) => `GET 13/9/comment?page=${page}&page_per_count=50&order=default`),
    );
  });

  test('stays the page that the user has opened, also after the answer to an earlier like', async () => {
    await load(1);
    const like = { ...ON_POST, contentId: 9, commentId: 1, body: { is_like: 'Y' } } as const;
    // Not awaited, so page 2 is opened while the like from page 1 is still on its way. The reload
    // that follows the like must not lead back to page 1.
    dispatch(actions.handleCommentLikeRequestAction(like));
    await load(2);
    expect(detail().commentData.current_page).toBe(2);
  });

  test('is the shown page, and not one that failed to load, when a like reloads the comments', async () => {
    await load(1);
    // The load stores 66 as the requested page. When it fails, the reducer restores page 1 from
    // `shownComments`, and the like below reloads that page.
    await load(66);
    sent();
    await run(
      actions.handleCommentLikeRequestAction({
        ...ON_POST,
        contentId: 9,
        commentId: 1,
        body: { is_like: 'N' },
      }),
    );
    expect(sent().at(-1)).toMatch('comment?page=1&');
  });
});

describe("a comment's photo", () => {
  const UPLOADED = { data: { data: { id_image: 9, image_url: 'http://a/9.jpg' } } };

  const photo = () => detail().commentDrafts[COMPOSER]?.photo;

  /** Attaches a photo. Returns a function that answers the upload. */
  function pick(imagePath = 'a.jpg') {
    // Does nothing until the promise below replaces it. That happens as soon as the promise is
    // created, so a test can answer even if the upload hasn't started.
    let answer: (reply: unknown) => void = () => undefined;
    jest.spyOn(apiClient, 'post').mockReturnValueOnce(new Promise((resolve) => (answer = resolve)));
    // The photo must be in the draft before the upload starts, because its path shows later
    // whether the answer still belongs to it.
    dispatch(actions.handleCommentChangeAction({ draftKey: COMPOSER, change: { photo: { imagePath } } }));
    const upload = { target: COMPOSER, imagePath, type: 13, body: new FormData() };
    dispatch(actions.handleCommentImageUploadAction(upload));
    // Resolving with a rejected promise makes the upload fail, so one function serves for answers
    // and errors.
    return (reply: unknown) => (answer(reply instanceof Error ? Promise.reject(reply) : reply), settled());
  }

  test('counts as uploading until it has an ID', async () => {
    const answer = pick();
    expect(isUploading(photo()!)).toBe(true);
    await answer(UPLOADED);
    expect(photo()).toEqual({ imagePath: 'http://a/9.jpg', imageId: 9 });
  });

  // An answer without a picture counts as a failure, even though the request itself succeeded.
  test.each([[new Error('offline')], [{ data: { data: {} } }]])(
    'is removed with a toast after %j',
    async (reply) => {
      await pick()(reply);
      expect([photo(), toast.mock.calls]).toEqual([{}, [[UPLOAD_FAILED]]]);
    },
  );

  test.each([[UPLOADED], [new Error('offline')]])(
    'that was replaced ignores the answer to its upload: %j',
    async (reply) => {
      const answer = pick();
      const change = { photo: { imagePath: 'b.jpg' } };
      // The draft now has `b.jpg` while the upload is for `a.jpg`. The late answer must neither
      // replace the new photo nor show a toast about the old one.
      dispatch(actions.handleCommentChangeAction({ draftKey: COMPOSER, change }));
      await answer(reply);
      expect([photo(), toast.mock.calls]).toEqual([change.photo, []]);
    },
  );

  test('of a guest waits for the login, and is added to the draft that the device has stored for the member', async () => {
    const text = '쓰다 만 글';
    const edit = { text, photo: {}, edited: { id: 1, text, photo: {} } };
    // Read while the member is still signed in, because the path contains the member's ID.
    const folder = `draft/comment/${store.getState().auth.userId}`;
    await storage.setItem(`${folder}/${COMPOSER}`, JSON.stringify({ text, photo: {} }));
    // This edit has changed nothing, so it is not restored.
    await storage.setItem(
      `${folder}/${getCommentDraftKey({ contentId: 1005 }, 'edit')}`,
      JSON.stringify(edit),
    );
    dispatch(handleCleanUpAction());
    removeFormerMemberData();
    const answer = pick();
    expect(apiClient.post).not.toHaveBeenCalled();
    signIn('new@example.com');
    await answer(UPLOADED);
    // Restoring the drafts sets no request flag, so `settled` doesn't cover it. The text can come
    // only from the device, which makes it the sign that the drafts are back.
    await untilState(() => detail().commentDrafts[COMPOSER]?.text !== undefined);
    // The stored draft has an empty photo, but what is in the store wins field by field: the text
    // comes from the device and the photo from the upload.
    expect(detail().commentDrafts).toEqual({
      [COMPOSER]: { text, photo: { imagePath: 'http://a/9.jpg', imageId: 9 } },
    });
  });

  test('waits for the login if the session has expired', async () => {
    const answer = pick();
    dispatch(expireSessionAction(''));
    // The answer to the second attempt, which follows the login.
    jest.mocked(apiClient.post).mockResolvedValueOnce(UPLOADED);
    const refusal = { status: 401, data: {} } as AxiosResponse;
    const refused = new AxiosError('', '', undefined, null, refusal);
    // Not awaited, because the upload stays open until the login and `settled` would wait for it.
    void answer(refused);
    // Gives the refusal one real turn of the event loop to be handled. Without it, the next check
    // would pass before anything could have removed the photo.
    await new Promise((done) => setImmediate(done));
    expect(photo()).toEqual({ imagePath: 'a.jpg' });
    signIn('new@example.com');
    await settled();
    expect(photo()).toEqual({ imagePath: 'http://a/9.jpg', imageId: 9 });
  });
});

/*
 * Opens post and thread screens against a simulated service and works them as a user would, by
 * labels and visible text. The helpers press, type and choose in menus, and the tests then check
 * what is displayed, what the store holds and which writes the service has recorded. The service,
 * the store and the toast spy are shared by the tests and reset before each one. Tests about late
 * answers hold a request open, move to another screen and release the answer there.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { Alert } from 'react-native';

import * as format from '@/core/format';
import { navigate, navigateGoBack, push } from '@/core/navigation/navigation';
import { storage } from '@/core/state/storage';
import { getCommentDraftKey } from '@/posts/commentDrafts';
import { handleCommentChangeAction } from '@/posts/communityDetailSlice';
import { store } from '@/shell/store';
import { LoadingOverlay } from '@/ui/overlays/LoadingOverlay';
import { Popup } from '@/ui/overlays/Popup';
import { Toast } from '@/ui/overlays/Toast';
import type { FormPicture } from '@/ui/pictures/upload';
import { answerWithData, createRoute, refuse } from '@service/http';
import { initialMembers } from '@service/members';
import {
  getPostState,
  ignoreNextWarning,
  openPost,
  press,
  resetPostAndSignInAs,
  listCommunityWrites,
} from '@test/postScreens';
import { actAndSettle, topRoute } from '@test/renderStack';
import { runService } from '@test/service';
import { settled } from '@test/settled';

/**
 * The ID of the member who is signed in before each test, unless the test signs in as someone
 * else.
 */
const HONG = 1;
/** The first comment of this post is by Hong and has the ID 5332. It is also in the list of best comments. */
const POST = { type: 13, contentId: 1132 };
/**
 * The comments of this post do not fit on one page of 50, so the list offers a second page.
 */
const WITH_TWO_PAGES = { type: 13, contentId: 1130 };
const IN_CLOSED_CAFE = { type: 13, contentId: 1065 };

/**
 * Releases the request that is being held. A test that waits for it first sets it to undefined,
 * because a function left by an earlier test would end the wait before the new request has
 * arrived.
 */
let answerSlowly: (() => void) | undefined;
/**
 * The promise runs its callback at once, so `answerSlowly` is set as soon as the service handles
 * the request. The empty answer follows when the test calls it.
 */
const slowAnswer = () =>
  new Promise<void>((answer) => (answerSlowly = answer)).then(() => answerWithData({}));
/**
 * The first route makes a thread fail to load, and the second returns a comment by Hong that is
 * hidden after reports. The three POST routes stay unanswered until `answerSlowly` is called.
 */
const service = runService({
  overrides: [
    createRoute('main', 'GET', 'v7/community/13/1/comment', () => refuse(500, '오류')),
    createRoute('main', 'GET', 'v7/community/13/1168/comment', () =>
      answerWithData({
        infos: [{ id_comment_info: 1, id_user: HONG, comment: '욕설', report_delete_yn: 'Y' }],
      }),
    ),
    createRoute('main', 'POST', 'v7/community/13/1132/comment/5445/like', slowAnswer),
    createRoute('main', 'POST', 'v7/community/13/1132/comment/5445/report', slowAnswer),
    createRoute('main', 'POST', 'v7/community/13/1132/comment/5348/like', slowAnswer),
  ],
});

const toast = jest.spyOn(Toast, 'show');
/** The comment input of the focused screen. It is found even if a dialog covers it. */
const field = () => screen.getAllByLabelText('댓글 입력', { includeHiddenElements: true }).at(-1)!;
/**
 * Waits for the text, because the input may show a draft slightly later than the step that caused
 * it.
 */
const seeInField = (text: string | RegExp) => waitFor(() => expect(field()).toHaveDisplayValue(text));
const type = (text: string) => fireEvent.changeText(field(), text);
const writes = () => listCommunityWrites(service.current);
/**
 * The query of the latest request to a path ending in `/comment`. Posting a comment uses such a
 * path too, so call this after a list request.
 */
const lastPageQuery = () =>
  service.current.requests.findLast(({ url }) => url.pathname.endsWith('/comment'))?.url.search;
/**
 * The store's key for the unsent new comment on a post. The draft of an edit is kept apart from
 * it.
 */
const newOn = (contentId: number) => getCommentDraftKey({ contentId }, 'new');
/**
 * Puts a photo into the draft directly through the store, so that no picker or upload is needed. A
 * photo without `imageId` stands for one that is still being uploaded.
 */
const attach = (contentId: number, photo: FormPicture) =>
  act(
    () => void store.dispatch(handleCommentChangeAction({ draftKey: newOn(contentId), change: { photo } })),
  );

async function send(): Promise<void> {
  await press('댓글 등록');
  await settled();
}

/**
 * Waits until the menu has gone, because a confirmation can have a button with the same text as
 * the row. After `삭제하기`, for example, the next press must hit the dialog and not the closing menu.
 */
async function chooseInMenu(index: number, row: string): Promise<void> {
  await press('댓글 메뉴', index);
  await press(row);
  await waitFor(() => expect(screen.queryAllByLabelText('메뉴').length).toBe(0));
}

// Stored drafts, recorded requests and the service's data would otherwise leak into the next test.
// The request array is emptied in place, so references to it stay valid.
beforeEach(async () => {
  await storage.clear();
  resetPostAndSignInAs(HONG);
  toast.mockClear();
  service.current.requests.length = 0;
  service.current.memory.clear();
});

describe('the list of comments', () => {
  test('loads further pages in the chosen order', async () => {
    await openPost(WITH_TWO_PAGES);
    await press('댓글 정렬: 등록순');
    await press('좋아요순');
    await settled();
    expect(lastPageQuery()).toBe('?page=1&page_per_count=50&order=like');
    await press('2페이지');
    await settled();
    expect(lastPageQuery()).toBe('?page=2&page_per_count=50&order=like');
  });

  // The user has chosen `like`, but the reload after the report asks for `default`. The sort
  // button must change with it, or its text would contradict the order of the list.
  test('is covered while a report is being sent, and then reloads in the default order', async () => {
    await openPost(WITH_TWO_PAGES);
    const cover = jest.spyOn(LoadingOverlay, 'show');
    await press('댓글 정렬: 등록순');
    await press('좋아요순');
    await settled();
    await chooseInMenu(-1, '댓글 신고');
    await press('신고하기');
    expect(cover).toHaveBeenCalled();
    await settled();
    expect(lastPageQuery()).toBe('?page=1&page_per_count=50&order=default');
    expect(screen.getByLabelText('댓글 정렬: 등록순')).toBeOnTheScreen();
  });

  // The signed-in member is the author of the comment that the second route returns.
  test('does not show the text of a hidden comment, not even to its author', async () => {
    await openPost({ type: 13, contentId: 1168 });
    expect(screen.getByText('신고에 의해 숨김 처리된 댓글입니다.')).toBeOnTheScreen();
    // Only the list of best comments still shows the comment, with its text and its menu.
    expect(screen.getAllByLabelText('댓글 메뉴')).toHaveLength(1);
    expect(screen.getAllByText('욕설')).toHaveLength(1);
  });

  test('refuses a like for a comment of the user', async () => {
    await openPost(POST);
    await press(/댓글 좋아요/, 0);
    expect(toast).toHaveBeenCalledWith('본인 댓글에는 좋아요를 할 수 없습니다.');
    await press(/댓글 좋아요/, 1);
    await settled();
    // The whole list is compared, so this also proves that the refused like on the first comment
    // sent nothing. The comment was not liked before, hence "Y".
    expect(writes()).toEqual([['POST 13/1132/comment/5374/like', { is_like: 'Y' }]]);
  });

  test.each([
    ['like', () => press(/댓글 좋아요/)],
    ['report', () => chooseInMenu(-1, '댓글 신고').then(() => press('신고하기'))],
  ])(
    'of a new post is not replaced by the previous one when the answer to a %s comes late',
    async (_, perform) => {
      answerSlowly = undefined;
      await openPost(POST);
      await perform();
      // Leave the post only once the service holds the request, or there would be no late answer
      // to test.
      await waitFor(() => expect(answerSlowly).toBeDefined());
      await actAndSettle(() => push('CommunityDetail', { type: 13, contentId: 1137 }));
      await screen.findByText('식초 물 비율은요?');
      answerSlowly!();
      await settled();
      // The store keeps the comments of one post at a time, so a late reload for post 1132 could
      // overwrite those of post 1137.
      expect(getPostState().commentData.infos?.[0]?.comment).toBe('식초 물 비율은요?');
    },
  );
});

describe('the comment input', () => {
  test('renders none of the 50 comments again while the user types', async () => {
    // The elapsed time is formatted when a comment renders, so calls to this function reveal
    // renders. The count above 50 first proves that the spy sees them.
    const renderTime = jest.spyOn(format, 'getElapsedTime');
    await openPost(WITH_TWO_PAGES);
    expect(renderTime.mock.calls.length).toBeGreaterThan(50);
    renderTime.mockClear();
    type('첫');
    type('첫 차');
    // Wait until the text has reached the store, because that update is what could render the list
    // again.
    await waitFor(() => expect(getPostState().commentDrafts[newOn(1130)]?.text).toBe('첫 차'));
    expect(renderTime).not.toHaveBeenCalled();
    renderTime.mockRestore();
  });

  test('also sends the last letters, and is empty afterwards', async () => {
    await openPost(POST);
    type('잘 읽었습니다');
    // Sent right after typing, without waiting for the text to reach the store. The last letters
    // would be lost if sending read the store as it is.
    await send();
    expect(writes()[0]).toEqual(['POST 13/1132/comment', { comment: '잘 읽었습니다' }]);
    expect(screen.getByText('잘 읽었습니다')).toBeOnTheScreen();
    await seeInField('');
  });

  test('sends a photo after its upload, without the unsent comment of another post', async () => {
    await openPost(POST);
    // This photo is already uploaded and belongs to the draft of post 1132. It must neither appear
    // on post 1137 nor be sent from there.
    attach(POST.contentId, { imagePath: 'file:///other.jpg', imageId: 10011 });
    type('쓰다 만 글');
    await actAndSettle(() => push('CommunityDetail', { type: 13, contentId: 1137 }));
    await settled();
    expect(screen.queryByLabelText('첨부한 사진')).toBeNull();
    // Without an `imageId` there is nothing to send yet, so the send button is missing. It appears
    // once the same photo has the ID 10010.
    attach(1137, { imagePath: 'file:///car.jpg' });
    expect(screen.queryByLabelText('댓글 등록')).toBeNull();
    await press('사진 첨부');
    expect(toast).toHaveBeenCalledWith('사진은 1장만 첨부 가능합니다.');
    attach(1137, { imagePath: 'file:///car.jpg', imageId: 10010 });
    await send();
    expect(writes()[0]).toEqual(['POST 13/1137/comment', { comment: '', id_image: 10010 }]);

    // The first post's draft must have survived the comment sent from the screen above it.
    await press('뒤로 가기');
    await settled();
    expect(screen.getByLabelText('첨부한 사진')).toBeOnTheScreen();
    await seeInField('쓰다 만 글');
  });

  test('still has the whole text of an unsent comment after the same screen has shown another post', async () => {
    await openPost(POST);
    type('쓰다 만 글');
    // `navigate` keeps the same screen and changes its params, whereas `push` would add another
    // one. The input therefore has to switch drafts without being mounted again.
    await actAndSettle(() => navigate('CommunityDetail', { type: 13, contentId: 1137 }));
    await seeInField('');
    await actAndSettle(() => navigate('CommunityDetail', POST));
    await seeInField('쓰다 만 글');
    await settled();
  });

  test('keeps the text if the member is suspended, and shows the reason', async () => {
    const popup = jest.spyOn(Popup, 'show');
    // Taken from the service's own members, so the expected message is the one that the service
    // sends.
    const { id, suspension } = initialMembers.find((member) => member.suspension)!;
    resetPostAndSignInAs(id);
    await openPost(POST);
    type('안녕하세요');
    await send();
    // The outer array has one entry, so a second popup would fail the test too.
    expect(popup.mock.calls).toMatchObject([
      [
        {
          title: '커뮤니티 활동 불가 안내',
          description: expect.stringContaining(`\n\n${suspension!.message}`),
        },
      ],
    ]);
    await seeInField('안녕하세요');
  });

  test('is disabled in a closed cafe', async () => {
    await openPost(IN_CLOSED_CAFE);
    // In a closed cafe, the placeholder is a button that explains the refusal, and there is no
    // text input.
    await press('댓글을 작성해 주세요');
    expect(toast).toHaveBeenCalledWith('새로운 댓글 작성이 불가합니다.');
    expect(screen.queryByLabelText('댓글 입력')).toBeNull();
  });

  test("is disabled for another member's stock inquiry, and so is the reply button in a thread", async () => {
    const alert = jest.spyOn(Alert, 'alert').mockImplementation();
    // The IDs are strings here, so the check for a stock inquiry must not depend on numbers.
    await openPost({ type: '42', contentId: '1047' });
    await press('댓글을 작성해 주세요');
    await press(/댓글 달기/);
    await settled();
    expect(topRoute()[0]).toBe('CommentDetail');
    await press(/댓글 달기/);
    const refusal = ['', '재고문의 게시글의 댓글은\n글 작성자만 가능합니다.'];
    // One notice comes from the placeholder and one from the reply button inside the thread. The
    // reply button in the list opens the thread without a notice.
    expect(alert.mock.calls).toEqual([refusal, refusal]);
  });
});

describe('the edit of a comment', () => {
  test('starts with the text of the comment, also for a best comment from another page', async () => {
    // Member 2 wrote the best comment, and the menu offers the edit to the author.
    resetPostAndSignInAs(2);
    await openPost(WITH_TWO_PAGES);
    await press('2페이지');
    await settled();
    // The first menu belongs to the best comment. It is not among the comments of page 2, so its
    // text has to be found elsewhere.
    await chooseInMenu(0, '수정하기');
    await seeInField('티코요. 바람 불면 차선이 바뀌었어요');
  });

  test('still changes the right comment after the user has opened the menu of another one', async () => {
    await openPost(POST);
    await chooseInMenu(0, '수정하기');
    type('고친 댓글');
    // Opening this menu replaces the comment ID in the menu's state, and closing it keeps that ID.
    // The edit must remember its own comment, 5332.
    await chooseInMenu(1, '취소');
    await send();
    expect(writes()[0]).toEqual(['PUT 13/1132/comment', { comment: '고친 댓글', id_comment_info: 5332 }]);
  });

  test('also changes the text in the list of best comments', async () => {
    await openPost(POST);
    await chooseInMenu(0, '수정하기');
    type('고친 댓글');
    await send();
    // One match is in the list of best comments and one in the normal list.
    expect(screen.getAllByText('고친 댓글')).toHaveLength(2);
  });

  // The new comment and the edit are two drafts. After the edit has been sent, the input goes back
  // to the unsent new comment.
  test('continues after a visit to another post, and does not lose an unsent new comment', async () => {
    ignoreNextWarning();
    await openPost(POST);
    type('쓰다 만 글');
    await chooseInMenu(0, '수정하기');
    type('고친 댓글');
    await press(/장모님이/);
    await settled();
    await seeInField('');
    await press('뒤로 가기');
    await settled();
    await seeInField('고친 댓글');
    await send();
    expect(writes()[0]).toEqual(['PUT 13/1132/comment', { comment: '고친 댓글', id_comment_info: 5332 }]);
    await seeInField('쓰다 만 글');
  });

  test.each([
    ['ends when its screen closes if nothing was changed', (text: string) => text, ''],
    ['continues on the next visit if something was changed', () => '고친 댓글', '고친 댓글'],
  ])('%s', async (_, change, left) => {
    await openPost(POST);
    await chooseInMenu(0, '수정하기');
    // Read before typing, so that the first case can restore the original text. Typing and undoing
    // must count as no change.
    const { value } = field().props;
    type('고치는 중');
    type(change(value));
    await actAndSettle(() => navigate('CommunityDetail', { type: 13, contentId: 1137 }));
    await actAndSettle(() => navigate('CommunityDetail', POST));
    await seeInField(left);
    // An empty `left` means that the edit has ended, so its notice must be gone as well.
    expect(screen.queryAllByText('댓글을 수정하고 있습니다.')).toHaveLength(left ? 1 : 0);
    await settled();
  });

  test('ends when the comment is deleted, also from the list of best comments', async () => {
    await openPost(POST);
    await chooseInMenu(0, '수정하기');
    await chooseInMenu(0, '삭제하기');
    await press('삭제하기');
    await settled();
    expect(screen.queryAllByText(/^⑤/)).toEqual([]);
    await seeInField('');
    // After the deletion the input writes a new comment, so this goes out as a POST and not as a
    // PUT for comment 5332. The single space is sent unchanged.
    type(' ');
    await send();
    expect(writes().slice(0, 2)).toEqual([
      ['DELETE 13/1132/comment/5332', undefined],
      ['POST 13/1132/comment', { comment: ' ' }],
    ]);
    expect(toast).toHaveBeenLastCalledWith('댓글이 작성되었습니다.');
  });

  test('is discarded only after the user has confirmed it', async () => {
    await openPost(POST);
    await chooseInMenu(0, '수정하기');
    await press('취소');
    // `취소` has so far only asked for confirmation, so the text must still be there.
    await seeInField(/^⑤/);
    await press('확인');
    await seeInField('');
    type('새 댓글');
    await send();
    expect(writes()[0]?.[0]).toBe('POST 13/1132/comment');
  });
});

describe('a thread that was opened without its post', () => {
  async function openThreadOverAnotherPost(): Promise<void> {
    // This leaves a post of a closed cafe in the store, while the thread's route names post 1132.
    // Code that takes the post from the store instead of the route fails in these tests.
    await openPost(IN_CLOSED_CAFE);
    await actAndSettle(() => navigate('CommentDetail', { ...POST, commentId: 5332 }));
    await settled();
  }

  test('accepts a reply, although the post in the store belongs to a closed cafe', async () => {
    await openThreadOverAnotherPost();
    type('대댓글');
    await send();
    // For a reply, `id_comment_info` is the comment being answered. In a PUT it is the comment
    // being changed.
    expect(writes()[0]).toEqual(['POST 13/1132/comment', { comment: '대댓글', id_comment_info: 5332 }]);
    await chooseInMenu(-1, '삭제하기');
    await press('삭제하기');
    await settled();
    // The service chooses the ID of the new reply, so the pattern accepts any number.
    expect(writes().at(-1)![0]).toMatch(/^DELETE 13\/1132\/comment\/\d+$/);
    expect(screen.queryByText('대댓글')).toBeNull();
  });

  test('sends the report of a reply with the ID of its post, and closes', async () => {
    await openThreadOverAnotherPost();
    // Menu 0 belongs to the main comment and menu 1 to the reply 5348.
    await chooseInMenu(1, '댓글 신고');
    await press('신고하기');
    await settled();
    expect(writes()).toEqual([['POST 13/1132/comment/5348/report', undefined]]);
    expect(topRoute()).toEqual(['CommunityDetail', IN_CLOSED_CAFE]);
    expect(getPostState().commentDetailData).toEqual({});
  });

  test('does not change the post below if the answer to a like comes after the thread was closed', async () => {
    answerSlowly = undefined;
    await openThreadOverAnotherPost();
    await press(/댓글 좋아요/);
    await waitFor(() => expect(answerSlowly).toBeDefined());
    await actAndSettle(navigateGoBack);
    answerSlowly!();
    await settled();
    // A late reload of the thread would make 1132 the commented post, although the screen now
    // shows 1065.
    expect(getPostState().commentedPostId).toBe(IN_CLOSED_CAFE.contentId);
  });

  test('does not change a post that was opened above it if the answer to a like comes late', async () => {
    answerSlowly = undefined;
    await openThreadOverAnotherPost();
    await press(/댓글 좋아요/);
    await waitFor(() => expect(answerSlowly).toBeDefined());
    await actAndSettle(() => push('CommunityDetail', { type: 13, contentId: 1137 }));
    answerSlowly!();
    await settled();
    expect(getPostState().commentedPostId).toBe(1137);
  });

  test('hides the loading overlay if it cannot be loaded', async () => {
    const close = jest.spyOn(LoadingOverlay, 'close');
    // The overridden route answers this thread with status 500.
    await openPost({ type: 13, contentId: 1, commentId: 1 }, 'CommentDetail');
    expect(screen.getByText('댓글을 불러오지 못했습니다.')).toBeOnTheScreen();
    expect(close).toHaveBeenCalled();
  });
});

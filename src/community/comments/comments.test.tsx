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
import { ok, on, refuse } from '@service/http';
import { readyMembers } from '@service/members';
import { detail, ignoreCallbackAdvice, openPost, press, startAs, writesTo } from '@test/postScreens';
import { actAndSettle, topRoute } from '@test/renderStack';
import { runService } from '@test/service';
import { settled } from '@test/settled';

const HONG = 1;
/** Hong wrote its first comment, 5332, which is a best comment too. */
const POST = { type: 13, contentId: 1132 };
const WITH_TWO_PAGES = { type: 13, contentId: 1130 };
const IN_CLOSED_CAFE = { type: 13, contentId: 1065 };

let answerSlowly: (() => void) | undefined;
const slowAnswer = () => new Promise<void>((answer) => (answerSlowly = answer)).then(() => ok({}));
const service = runService({
  overrides: [
    on('main', 'GET', 'v7/community/13/1/comment', () => refuse(500, '오류')),
    on('main', 'GET', 'v7/community/13/1168/comment', () =>
      ok({ infos: [{ id_comment_info: 1, id_user: HONG, comment: '욕설', report_delete_yn: 'Y' }] }),
    ),
    on('main', 'POST', 'v7/community/13/1132/comment/5445/like', slowAnswer),
    on('main', 'POST', 'v7/community/13/1132/comment/5445/report', slowAnswer),
    on('main', 'POST', 'v7/community/13/1132/comment/5348/like', slowAnswer),
  ],
});

const toast = jest.spyOn(Toast, 'show');
/** That of the screen in front, also under a question. */
const field = () => screen.getAllByLabelText('댓글 입력', { includeHiddenElements: true }).at(-1)!;
const seeInField = (text: string | RegExp) => waitFor(() => expect(field()).toHaveDisplayValue(text));
const type = (text: string) => fireEvent.changeText(field(), text);
const writes = () => writesTo(service.current);
const lastPageQuery = () =>
  service.current.requests.findLast(({ url }) => url.pathname.endsWith('/comment'))?.url.search;
const newOn = (contentId: number) => getCommentDraftKey({ contentId }, 'new');
const attach = (contentId: number, photo: FormPicture) =>
  act(
    () => void store.dispatch(handleCommentChangeAction({ draftKey: newOn(contentId), change: { photo } })),
  );

async function send(): Promise<void> {
  await press('댓글 등록');
  await settled();
}

async function chooseInMenu(index: number, row: string): Promise<void> {
  await press('댓글 메뉴', index);
  await press(row);
  await waitFor(() => expect(screen.queryAllByLabelText('메뉴').length).toBe(0));
}

beforeEach(async () => {
  await storage.clear();
  startAs(HONG);
  toast.mockClear();
  service.current.requests.length = 0;
  service.current.memory.clear();
});

describe('the list', () => {
  test('turns its pages in the chosen order', async () => {
    await openPost(WITH_TWO_PAGES);
    await press('댓글 정렬: 등록순');
    await press('좋아요순');
    await settled();
    expect(lastPageQuery()).toBe('?page=1&page_per_count=50&order=like');
    await press('2페이지');
    await settled();
    expect(lastPageQuery()).toBe('?page=2&page_per_count=50&order=like');
  });

  test('is covered while a report is on its way, and then in the order of writing again', async () => {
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

  test('shows nothing of a hidden comment, not even to its writer', async () => {
    await openPost({ type: 13, contentId: 1168 });
    expect(screen.getByText('신고에 의해 숨김 처리된 댓글입니다.')).toBeOnTheScreen();
    // The other one is the best comment, which is never hidden.
    expect(screen.getAllByLabelText('댓글 메뉴')).toHaveLength(1);
    expect(screen.getAllByText('욕설')).toHaveLength(1);
  });

  test("takes no like of one's own comment", async () => {
    await openPost(POST);
    await press(/댓글 좋아요/, 0);
    expect(toast).toHaveBeenCalledWith('본인 댓글에는 좋아요를 할 수 없습니다.');
    await press(/댓글 좋아요/, 1);
    await settled();
    expect(writes()).toEqual([['POST 13/1132/comment/5374/like', { is_like: 'Y' }]]);
  });

  test.each([
    ['like', () => press(/댓글 좋아요/)],
    ['report', () => chooseInMenu(-1, '댓글 신고').then(() => press('신고하기'))],
  ])('is not replaced by that of the former post when a %s there is answered late', async (_, perform) => {
    answerSlowly = undefined;
    await openPost(POST);
    await perform();
    await waitFor(() => expect(answerSlowly).toBeDefined());
    await actAndSettle(() => push('CommunityDetail', { type: 13, contentId: 1137 }));
    await screen.findByText('식초 물 비율은요?');
    answerSlowly!();
    await settled();
    expect(detail().commentData.infos?.[0]?.comment).toBe('식초 물 비율은요?');
  });
});

describe('the composer', () => {
  test('renders none of the 50 comments again while the user types', async () => {
    const renderTime = jest.spyOn(format, 'getElapsedTime');
    await openPost(WITH_TWO_PAGES);
    expect(renderTime.mock.calls.length).toBeGreaterThan(50);
    renderTime.mockClear();
    type('첫');
    type('첫 차');
    await waitFor(() => expect(detail().commentDrafts[newOn(1130)]?.text).toBe('첫 차'));
    expect(renderTime).not.toHaveBeenCalled();
    renderTime.mockRestore();
  });

  test('sends the last syllables too, and is empty afterwards', async () => {
    await openPost(POST);
    type('잘 읽었습니다');
    await send();
    expect(writes()[0]).toEqual(['POST 13/1132/comment', { comment: '잘 읽었습니다' }]);
    expect(screen.getByText('잘 읽었습니다')).toBeOnTheScreen();
    await seeInField('');
  });

  test('sends a photo once it is uploaded, and nothing of what was left on another post', async () => {
    await openPost(POST);
    attach(POST.contentId, { imagePath: 'file:///other.jpg', imageId: 10011 });
    type('쓰다 만 글');
    await actAndSettle(() => push('CommunityDetail', { type: 13, contentId: 1137 }));
    await settled();
    expect(screen.queryByLabelText('첨부한 사진')).toBeNull();
    attach(1137, { imagePath: 'file:///car.jpg' });
    expect(screen.queryByLabelText('댓글 등록')).toBeNull();
    await press('사진 첨부');
    expect(toast).toHaveBeenCalledWith('사진은 1장만 첨부 가능합니다.');
    attach(1137, { imagePath: 'file:///car.jpg', imageId: 10010 });
    await send();
    expect(writes()[0]).toEqual(['POST 13/1137/comment', { comment: '', id_image: 10010 }]);

    await press('뒤로 가기');
    await settled();
    expect(screen.getByLabelText('첨부한 사진')).toBeOnTheScreen();
    await seeInField('쓰다 만 글');
  });

  test('keeps what was typed under a post whose screen was given to another, down to the last key', async () => {
    await openPost(POST);
    type('쓰다 만 글');
    await actAndSettle(() => navigate('CommunityDetail', { type: 13, contentId: 1137 }));
    await seeInField('');
    await actAndSettle(() => navigate('CommunityDetail', POST));
    await seeInField('쓰다 만 글');
    await settled();
  });

  test('keeps the text of a suspended member, and tells why', async () => {
    const popup = jest.spyOn(Popup, 'show');
    const { id, suspension } = readyMembers.find((member) => member.suspension)!;
    startAs(id);
    await openPost(POST);
    type('안녕하세요');
    await send();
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

  test('refuses in a closed cafe', async () => {
    await openPost(IN_CLOSED_CAFE);
    await press('댓글을 작성해 주세요');
    expect(toast).toHaveBeenCalledWith('새로운 댓글 작성이 불가합니다.');
    expect(screen.queryByLabelText('댓글 입력')).toBeNull();
  });

  test("refuses on another member's stock inquiry, and so does the reply control in its thread", async () => {
    const alert = jest.spyOn(Alert, 'alert').mockImplementation();
    await openPost({ type: '42', contentId: '1047' });
    await press('댓글을 작성해 주세요');
    await press(/댓글 달기/);
    await settled();
    expect(topRoute()[0]).toBe('CommentDetail');
    await press(/댓글 달기/);
    const refusal = ['', '재고문의 게시글의 댓글은\n글 작성자만 가능합니다.'];
    expect(alert.mock.calls).toEqual([refusal, refusal]);
  });
});

describe('an edit', () => {
  test('of a best comment from another page begins with its text', async () => {
    startAs(2);
    await openPost(WITH_TWO_PAGES);
    await press('2페이지');
    await settled();
    await chooseInMenu(0, '수정하기');
    await seeInField('티코요. 바람 불면 차선이 바뀌었어요');
  });

  test('stays with its comment when the menu of another is opened meanwhile', async () => {
    await openPost(POST);
    await chooseInMenu(0, '수정하기');
    type('고친 댓글');
    await chooseInMenu(1, '취소');
    await send();
    expect(writes()[0]).toEqual(['PUT 13/1132/comment', { comment: '고친 댓글', id_comment_info: 5332 }]);
  });

  test('of a best comment shows on its card too', async () => {
    await openPost(POST);
    await chooseInMenu(0, '수정하기');
    type('고친 댓글');
    await send();
    expect(screen.getAllByText('고친 댓글')).toHaveLength(2);
  });

  test('goes on after another post was read, and then leaves the comment begun before it', async () => {
    ignoreCallbackAdvice();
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
    ['without changes ends with its screen', (text: string) => text, ''],
    ['goes on after its screen was left, and says so', () => '고친 댓글', '고친 댓글'],
  ])('%s', async (_, change, left) => {
    await openPost(POST);
    await chooseInMenu(0, '수정하기');
    const { value } = field().props;
    type('고치는 중');
    type(change(value));
    await actAndSettle(() => navigate('CommunityDetail', { type: 13, contentId: 1137 }));
    await actAndSettle(() => navigate('CommunityDetail', POST));
    await seeInField(left);
    expect(screen.queryAllByText('댓글을 수정하고 있습니다.')).toHaveLength(left ? 1 : 0);
    await settled();
  });

  test('ends when its comment is deleted, which leaves the best ones too', async () => {
    await openPost(POST);
    await chooseInMenu(0, '수정하기');
    await chooseInMenu(0, '삭제하기');
    await press('삭제하기');
    await settled();
    expect(screen.queryAllByText(/^⑤/)).toEqual([]);
    await seeInField('');
    type(' ');
    await send();
    expect(writes().slice(0, 2)).toEqual([
      ['DELETE 13/1132/comment/5332', undefined],
      ['POST 13/1132/comment', { comment: ' ' }],
    ]);
    expect(toast).toHaveBeenLastCalledWith('댓글이 작성되었습니다.');
  });

  test('is discarded only after a question', async () => {
    await openPost(POST);
    await chooseInMenu(0, '수정하기');
    await press('취소');
    await seeInField(/^⑤/);
    await press('확인');
    await seeInField('');
    type('새 댓글');
    await send();
    expect(writes()[0]?.[0]).toBe('POST 13/1132/comment');
  });
});

describe('a thread that is opened without its post', () => {
  async function openThreadOverAnotherPost(): Promise<void> {
    await openPost(IN_CLOSED_CAFE);
    await actAndSettle(() => navigate('CommentDetail', { ...POST, commentId: 5332 }));
    await settled();
  }

  test("takes a reply and deletes it, though the held post's cafe is closed", async () => {
    await openThreadOverAnotherPost();
    type('대댓글');
    await send();
    expect(writes()[0]).toEqual(['POST 13/1132/comment', { comment: '대댓글', id_comment_info: 5332 }]);
    await chooseInMenu(-1, '삭제하기');
    await press('삭제하기');
    await settled();
    expect(writes().at(-1)![0]).toMatch(/^DELETE 13\/1132\/comment\/\d+$/);
    expect(screen.queryByText('대댓글')).toBeNull();
  });

  test('reports a reply on its own post, and closes', async () => {
    await openThreadOverAnotherPost();
    await chooseInMenu(1, '댓글 신고');
    await press('신고하기');
    await settled();
    expect(writes()).toEqual([['POST 13/1132/comment/5348/report', undefined]]);
    expect(topRoute()).toEqual(['CommunityDetail', IN_CLOSED_CAFE]);
    expect(detail().commentDetailData).toEqual({});
  });

  test('leaves the post beneath alone when a like is answered after the way back', async () => {
    answerSlowly = undefined;
    await openThreadOverAnotherPost();
    await press(/댓글 좋아요/);
    await waitFor(() => expect(answerSlowly).toBeDefined());
    await actAndSettle(navigateGoBack);
    answerSlowly!();
    await settled();
    expect(detail().commentedPostId).toBe(IN_CLOSED_CAFE.contentId);
  });

  test('leaves a post that was opened above it alone when a like is answered late', async () => {
    answerSlowly = undefined;
    await openThreadOverAnotherPost();
    await press(/댓글 좋아요/);
    await waitFor(() => expect(answerSlowly).toBeDefined());
    await actAndSettle(() => push('CommunityDetail', { type: 13, contentId: 1137 }));
    answerSlowly!();
    await settled();
    expect(detail().commentedPostId).toBe(1137);
  });

  test('does not leave the viewer behind the overlay when it fails', async () => {
    const close = jest.spyOn(LoadingOverlay, 'close');
    await openPost({ type: 13, contentId: 1, commentId: 1 }, 'CommentDetail');
    expect(screen.getByText('댓글을 불러오지 못했습니다.')).toBeOnTheScreen();
    expect(close).toHaveBeenCalled();
  });
});

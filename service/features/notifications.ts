/*
 * Builds each member's notification list from two sources, the stored rows and the comment
 * notifications of the community store, and keeps the counts of unread estimates and chats. The
 * merged list is made anew for each request, so the read marks live apart from it, in a set of ids
 * that the read route fills and the list consults. The counts are fields of the member, which the
 * check routes show and reset.
 */
import type {
  fetchBuyRequestChatNotification,
  fetchMyPageCommunityNotiData,
  fetchMyPagePostReadRequest,
} from '@/home/myPage/myPageApi';
import type { CommunityNotification } from '@/home/myPage/types';

import { findComment } from '../community/comments';
import { findPost, getAuthor, toPost } from '../community/posts';
import { communityOf } from '../community/store';
import data from '../data/notifications.json';
import { answerWithData, refuse, type Feature, type ServiceRequest } from '../http';
import { createMemberRoute, type Member } from '../members';
import { createServiceState } from '../memory';
import { selectPage } from '../paging';

/**
 * The news list uses this page length, too.
 */
export const PAGE_LENGTH = 30;
const BEST_COMMENT_POINT = 50;
/** The id of the first notification that is created while the service runs. All ids of the data are lower. */
const FIRST_NEW_ID = 200_000;

/**
 * The common shape of both sources. `createdAt` is in milliseconds, and a `title` given here wins
 * over the title of the kind.
 */
type Notification = {
  id: number;
  memberId: number;
  kind: string;
  createdAt: number;
  postId?: number;
  commentId?: number;
  title?: string;
  subtitle?: string;
  point?: number;
};

/** The notifications of the data. They are older than the start of the service. */
const storedNotificationsOf = createServiceState((): Notification[] =>
  data.notifications.map((row) => ({ ...row, createdAt: Date.now() - row.createdMinutesAgo * 60_000 })),
);

/**
 * Starts with the ids that the data marks as read; unread rows give an empty array, which
 * `flatMap` drops. New notifications have no lasting object that could hold a flag, so their ids
 * go into this set as well.
 */
const readIdsOf = createServiceState(
  () => new Set(data.notifications.flatMap(({ id, read }) => (read ? id : []))),
);

/** The member's notifications, the newest first. Those about deleted or hidden comments are left out. */
function getNotifications(request: ServiceRequest, member: Member): Notification[] {
  // The id comes from the position in the store's list: the third notification gets 200002. The
  // position is taken before the filter by member, so ids are unique across members. The list may
  // only grow at its end, because removing or moving an entry would shift the ids and with them
  // the read marks.
  const newNotifications = communityOf(request).commentNotifications.map((notification, index) => ({
    ...notification,
    id: FIRST_NEW_ID + index,
    point: notification.kind === 'bestcomment' ? BEST_COMMENT_POINT : 0,
  }));
  // With equal times the higher id comes first, so the order is the same for each request and
  // pages don't overlap because of ties.
  return [...storedNotificationsOf(request), ...newNotifications]
    .filter(({ memberId }) => memberId === member.id)
    .filter(({ commentId }) => {
      // A notification without a `commentId` always passes. One with a `commentId` needs a comment
      // that can still be found and isn't hidden.
      const comment = findComment(request, commentId);
      return !commentId || (comment && !comment.hiddenByReports);
    })
    .sort((one, other) => other.createdAt - one.createdAt || other.id - one.id);
}

/** A notification as the app lists it. Its kind in the data decides which text is the subtitle. */
function toNotificationItem(request: ServiceRequest, notification: Notification): CommunityNotification {
  // Each kind that either source uses must have a row in `data.kinds`, or reading its fields below
  // throws and the list request fails.
  const kind = data.kinds.find((row) => row.kind === notification.kind)!;
  const post = findPost(request, notification.postId);
  const comment = findComment(request, notification.commentId);
  // The keys are the values that `subtitle` of a kind may have. For example, `parentComment` shows
  // the text of the comment that was answered. If the chosen text doesn't exist, the subtitle is
  // empty.
  const subtitles: Record<string, string | undefined> = {
    post: post && toPost(request, post).title,
    comment: comment?.text,
    parentComment: findComment(request, comment?.parentId)?.text,
    own: notification.subtitle,
  };
  const nickname = comment ? getAuthor(request, comment).nickname : '';
  // The nickname is inserted through a function because `replace` gives sequences such as `$&` in
  // a plain replacement string a special meaning, and a nickname could contain them.
  return {
    id_notification: notification.id,
    title: notification.title ?? kind.title.replace('{nickname}', () => nickname),
    subtitle: subtitles[kind.subtitle] ?? '',
    created: new Date(notification.createdAt).toISOString(),
    tag: kind.tag,
    type_name: kind.kind,
    type: post?.type ?? 0,
    id_contents: post?.id ?? 0,
    opend: readIdsOf(request).has(notification.id) ? 1 : 0,
    point: notification.point ?? 0,
  };
}

export const NO_SUCH_NOTIFICATION = refuse(404, '알림을 찾을 수 없습니다.');

/**
 * Serves as the handler of the GET route and also gives the answer after a reset. Members without
 * these fields count as having 0.
 */
const showUnreadCounts = ({ estimateNews = 0, chatNews = 0 }: Member) =>
  answerWithData<typeof fetchBuyRequestChatNotification>({
    buy_request_notification: estimateNews,
    chat_notification: chatNews,
  });

export const notifications: Feature = [
  createMemberRoute('main', 'GET', 'v7/notification/community', (member, request) => {
    const { rows, page } = selectPage(request, getNotifications(request, member), PAGE_LENGTH);
    return answerWithData<typeof fetchMyPageCommunityNotiData>({
      info: rows.map((row) => toNotificationItem(request, row)),
      total_count: page.contents_total,
      current_page: page.current,
      total_page_count: page.total,
    });
  }),

  createMemberRoute('main', 'POST', 'v7/notification/community/read/:id', (member, request) => {
    const id = Number(request.params.id);
    // Looks only in the member's own visible list, so the id of another member's notification or
    // of one about a hidden comment is refused as unknown. NaN matches nothing either.
    if (!getNotifications(request, member).some((own) => own.id === id)) return NO_SUCH_NOTIFICATION;
    readIdsOf(request).add(id);
    return answerWithData<typeof fetchMyPagePostReadRequest>({ id_notification: id });
  }),

  createMemberRoute('main', 'GET', 'v7/notification/common/check', showUnreadCounts),

  createMemberRoute('main', 'POST', 'v7/notification/common/check', (member, { body }) => {
    // A request without a body, or with another `type`, resets nothing and just gets the current
    // counts.
    const { type } = (body ?? {}) as { type?: unknown };
    if (type === 'all' || type === 'buy_request') member.estimateNews = 0;
    if (type === 'all' || type === 'chat') member.chatNews = 0;
    return showUnreadCounts(member);
  }),
];

/*
 * Answers requests about a single cafe, from creating and showing it to closing it or joining it.
 * Access narrows in steps: `requireMember` supplies the signed-in member, `requireCafe` adds the
 * cafe of the path, and `requireCafeOwner` adds the checks of owner and state. Handlers then
 * change the found cafe record in place. The rules for names and cafe counts return a refusal or
 * undefined, so the check routes and the changing handlers can share them.
 */
import type {
  deleteForum,
  fetchForumInfoData,
  fetchForumTitleUpdatableData,
  requestForumCreate,
  requestForumThumbnailUpload,
} from '@/cafe/forumApi';
import type { CafeChange, NewCafe } from '@/cafe/types';

import { toCafeInfo, getCafesOwnedBy, getCafePosts } from '../community/cafes';
import type { CafeRecord } from '../community/records';
import {
  communityOf,
  findCafe,
  findPhoto,
  CAFE_KIND,
  createId,
  CAFE_STATE,
  updateIdList,
} from '../community/store';
import {
  DONE,
  answerWithData,
  createRoute,
  refuse,
  type Answer,
  type Feature,
  type ServiceRequest,
} from '../http';
import { dateDaysAgo } from '../koreanTime';
import { requireMember, createMemberRoute, type Member } from '../members';
import { saveUploadedPicture } from '../uploads';

/**
 * The text of `TOO_MANY_CAFES` repeats this number, so change both together.
 */
const MOST_CAFES = 5;
const MAX_LENGTH = { title: 25, description: 60, report: 100 };
const DAYS_BETWEEN_NAMES = 90;
const DAYS_UNTIL_CLOSED = 7;

/**
 * These answers are built once and shared between requests, so a handler must return them
 * unaltered.
 */
const NO_SUCH_CAFE = refuse(404, '카페를 찾을 수 없습니다.');
const BAD_INPUT = refuse(400, '입력한 내용을 확인해 주세요.');
const NAME_IN_USE = refuse(409, '사용 중인 카페명입니다.', 409);
const TOO_MANY_CAFES = refuse(400, '카페는 최대 5개까지 운영할 수 있습니다.', 1101);
const IS_CLOSED = refuse(400, '폐쇄된 카페입니다.');

type CafeHandler = (cafe: CafeRecord, member: Member, request: ServiceRequest) => Answer;

/** Wraps a handler for members. It gets the cafe of the path; unknown cafes are refused. */
const requireCafe = (handle: CafeHandler) =>
  requireMember((member, request) => {
    const cafe = findCafe(request, request.params.id);
    return cafe ? handle(cafe, member, request) : NO_SUCH_CAFE;
  });

/** Like `requireCafe`, but only the cafe's owner is let through, and only until the cafe is closed for good. */
const requireCafeOwner = (handle: CafeHandler) =>
  requireCafe((cafe, member, request) => {
    // Boards are refused even to the member whose id they carry as owner.
    if (cafe.ownerId !== member.id || cafe.kind === CAFE_KIND.board) return refuse(403, '권한이 없습니다.');
    // A closing cafe must pass, or its owner could not reopen it.
    return cafe.state === CAFE_STATE.open || cafe.state === CAFE_STATE.closing
      ? handle(cafe, member, request)
      : IS_CLOSED;
  });

/**
 * The length is taken before trimming, so spaces at either end count towards the limit. Text of
 * spaces alone counts as empty.
 */
const isFilledText = (text: unknown, longest: number): text is string =>
  typeof text === 'string' && text.trim() !== '' && text.length <= longest;

/**
 * Gives a key for comparison only; the title is stored with its spaces and capitals. "My Cafe" and
 * "mycafe" both become "mycafe".
 */
const toNameKey = (title: string) => title.replace(/\s/g, '').toLowerCase();

/**
 * The refusal if a cafe can't have this name; undefined if it can. Names that differ only in spaces or letter case count
 * as the same name.
 */
function getCafeNameRefusal(request: ServiceRequest, title: unknown): Answer | undefined {
  if (!isFilledText(title, MAX_LENGTH.title)) return BAD_INPUT;
  // The state is not looked at, so a cafe that is closing still keeps its name reserved.
  const isTaken = communityOf(request).cafes.some((cafe) => toNameKey(cafe.title) === toNameKey(title));
  return isTaken ? NAME_IN_USE : undefined;
}

/**
 * This runs before the new cafe is added, hence `>=`: an owner of four may create a fifth, an
 * owner of five is refused.
 */
const getCafeCountRefusal = (member: Member, request: ServiceRequest) =>
  getCafesOwnedBy(request, member).length >= MOST_CAFES ? TOO_MANY_CAFES : undefined;

/** Returns whether the owner can rename the cafe now, and the first day on which that is possible. */
function getRenamingStatus({ nameChangedDaysAgo }: CafeRecord) {
  // A cafe without `nameChangedDaysAgo` counts as past the wait. A change 30 days ago leaves 60
  // days, and a change today (0) leaves the full 90, which is why `??` is used and not `||`.
  const daysLeft = Math.max(0, DAYS_BETWEEN_NAMES - (nameChangedDaysAgo ?? DAYS_BETWEEN_NAMES));
  return { updatable: daysLeft === 0, updatable_date: dateDaysAgo(-daysLeft).replaceAll('-', '.') };
}

function createCafe(member: Member, request: ServiceRequest): Answer {
  const { title, description, enable_user, id_image } = (request.body ?? {}) as NewCafe;
  // The count is checked first, so a member with too many cafes gets that refusal even if the name
  // is bad too.
  const refusal = getCafeCountRefusal(member, request) ?? getCafeNameRefusal(request, title);
  if (refusal) return refusal;
  const thumbnail = findPhoto(request, id_image);
  // A thumbnail is optional. Only an id that was sent but matches no photo is an error.
  const isThumbnailUnknown = id_image && !thumbnail;
  // `includes` compares strictly: a missing value, `true` or the text "1" is refused.
  const isPostingSettingValid = [0, 1].includes(enable_user);
  if (!isFilledText(description, MAX_LENGTH.description) || !isPostingSettingValid || isThumbnailUnknown)
    return BAD_INPUT;
  const id = createId(request);
  // The owner is also the first member, so `memberCount` and `memberIds` must start in step.
  communityOf(request).cafes.push({
    id,
    title: title.trim(),
    description,
    thumbnail,
    kind: CAFE_KIND.cafe,
    state: CAFE_STATE.open,
    ownerId: member.id,
    postingOpen: enable_user,
    memberCount: 1,
    memberIds: [member.id],
  });
  return answerWithData<typeof requestForumCreate>({ id });
}

/** Changes only what the request contains. The name can be changed only every 90 days. */
const editCafe: CafeHandler = (cafe, _, request) => {
  // Every check comes before the first assignment, so a refused request leaves the cafe wholly
  // unchanged. Keep that order when adding fields.
  const { title, description, id_image } = (request.body ?? {}) as CafeChange;
  const thumbnail = findPhoto(request, id_image);
  const isThumbnailUnknown = id_image && !thumbnail;
  const isDescriptionInvalid =
    description !== undefined && !isFilledText(description, MAX_LENGTH.description);
  if (isDescriptionInvalid || isThumbnailUnknown) return BAD_INPUT;
  // Only a missing title skips this block. An empty one goes on to the name check and is refused.
  if (title !== undefined) {
    if (!getRenamingStatus(cafe).updatable) return refuse(400, '카페명은 3개월마다 수정 가능합니다.');
    const refusal = getCafeNameRefusal(request, title);
    if (refusal) return refusal;
    cafe.title = title.trim();
    // Starts the wait again: `getRenamingStatus` now reports 90 days left.
    cafe.nameChangedDaysAgo = 0;
  }
  cafe.description = description ?? cafe.description;
  // A picture can be replaced this way but not removed, since a request without `id_image` keeps
  // the old one.
  cafe.thumbnail = thumbnail ?? cafe.thumbnail;
  return DONE;
};

/** Deletes a cafe without posts at once. Any other cafe closes after a week, and its owner can reopen it until then. */
const closeCafe: CafeHandler = (cafe, _, request) => {
  if (getCafePosts(request, cafe).length === 0) {
    const community = communityOf(request);
    community.cafes = community.cafes.filter((other) => other !== cafe);
    // Drops whatever is still stored under the cafe's id, so that no post refers to a cafe that is
    // gone.
    community.posts = community.posts.filter(({ cafeId }) => cafeId !== cafe.id);
    return answerWithData<typeof deleteForum>({ deleted_dt: new Date().toISOString() });
  }
  cafe.state = CAFE_STATE.closing;
  // Closing again does not extend the countdown: with 3 days left, it stays at 3.
  cafe.closesInDays ??= DAYS_UNTIL_CLOSED;
  return answerWithData<typeof deleteForum>({ deleted_dt: null });
};

const reopenCafe: CafeHandler = (cafe) => {
  cafe.state = CAFE_STATE.open;
  // Without this, the `??=` in `closeCafe` would resume the old countdown at the next closing
  // instead of starting a new week.
  delete cafe.closesInDays;
  return DONE;
};

/** Creates the handler for joining (`isJoined`) or leaving a cafe. A member who joins twice is counted once. */
const createMembershipHandler = (isJoined: boolean) =>
  requireCafe((cafe, member) => {
    const { memberIds = [], memberCount = 0 } = cafe;
    cafe.memberIds = updateIdList(memberIds, member.id, isJoined);
    // The count may exceed the listed ids, so only the difference is applied. With a count of 1200
    // and 3 ids, joining gives 1200 + 4 - 3 = 1201. The sum needs the old list intact, so
    // `updateIdList` must not change it in place.
    cafe.memberCount = memberCount + cafe.memberIds.length - memberIds.length;
    return DONE;
  });

const reportCafe: CafeHandler = (cafe, member, { body }) => {
  if (!isFilledText((body as { contents?: unknown } | undefined)?.contents, MAX_LENGTH.report))
    return BAD_INPUT;
  // `getListedCafes` reads these ids to leave the cafe out of the reporter's own lists.
  cafe.reportedBy = updateIdList(cafe.reportedBy ?? [], member.id, true);
  return DONE;
};

/**
 * The id answered here is what `createCafe` and `editCafe` accept as `id_image`.
 */
function saveUploadedThumbnail(_: Member, request: ServiceRequest): Answer {
  const picture = saveUploadedPicture(request, 'thumbnail');
  return picture
    ? answerWithData<typeof requestForumThumbnailUpload>({ id_image: picture.id })
    : refuse(400, '이미지 파일을 확인해 주세요.');
}

function showCafe(request: ServiceRequest): Answer {
  const cafe = findCafe(request, request.params.id);
  return cafe ? answerWithData<typeof fetchForumInfoData>(toCafeInfo(request, cafe)) : NO_SUCH_CAFE;
}

const checkCafeCount = (member: Member, request: ServiceRequest) =>
  getCafeCountRefusal(member, request) ?? DONE;
/**
 * A missing title arrives as null and is refused as bad input.
 */
const checkCafeName = (_: Member, request: ServiceRequest) =>
  getCafeNameRefusal(request, request.query.get('title')) ?? DONE;
const showRenamingStatus = requireCafeOwner((cafe) =>
  answerWithData<typeof fetchForumTitleUpdatableData>(getRenamingStatus(cafe)),
);

/**
 * Handlers built on `requireCafe` already demand a member, so plain `createRoute` is enough for
 * them. Of these routes, only `showCafe` also answers visitors who are not signed in.
 */
export const cafes: Feature = [
  createMemberRoute('main', 'GET', 'v7.1/forums/check/counts', checkCafeCount),
  createMemberRoute('main', 'GET', 'v7.1/forums/check/title', checkCafeName),
  createMemberRoute('main', 'POST', 'v7.1/forums/thumbnail', saveUploadedThumbnail),
  createMemberRoute('main', 'POST', 'v7.1/forums', createCafe),
  createRoute('main', 'GET', 'v7.1/forums/:id', showCafe),
  createRoute('main', 'GET', 'v7.1/forums/:id/date', showRenamingStatus),
  createRoute('main', 'PATCH', 'v7.1/forums/:id', requireCafeOwner(editCafe)),
  createRoute('main', 'DELETE', 'v7.1/forums/:id', requireCafeOwner(closeCafe)),
  createRoute('main', 'PUT', 'v7.1/forums/:id/activate', requireCafeOwner(reopenCafe)),
  createRoute('main', 'POST', 'v7.1/forums/:id/subscribe', createMembershipHandler(true)),
  createRoute('main', 'DELETE', 'v7.1/forums/:id/subscribe', createMembershipHandler(false)),
  createRoute('main', 'POST', 'v7.1/forums/:id/report', requireCafe(reportCafe)),
];

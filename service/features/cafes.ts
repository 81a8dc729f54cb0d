import type {
  deleteForum,
  fetchForumInfoData,
  fetchForumTitleUpdatableData,
  requestForumCreate,
  requestForumThumbnailUpload,
} from '@/cafe/forumApi';
import type { CafeChange, NewCafe } from '@/cafe/types';

import { cafeInfoOf, cafesRunBy, postsIn } from '../community/cafes';
import type { CafeRecord } from '../community/records';
import { communityOf, findCafe, findPhoto, KIND, newId, STATE, withId } from '../community/store';
import { DONE, ok, on, refuse, type Answer, type Feature, type ServiceRequest } from '../http';
import { dateDaysAgo } from '../koreanTime';
import { forMember, onMember, type Member } from '../members';
import { keepUpload } from '../uploads';

const MOST_CAFES = 5;
const LONGEST = { title: 25, description: 60, report: 100 };
const DAYS_BETWEEN_NAMES = 90;
const DAYS_UNTIL_CLOSED = 7;

const NO_SUCH_CAFE = refuse(404, '카페를 찾을 수 없습니다.');
const BAD_INPUT = refuse(400, '입력한 내용을 확인해 주세요.');
const NAME_IN_USE = refuse(409, '사용 중인 카페명입니다.', 409);
const TOO_MANY_CAFES = refuse(400, '카페는 최대 5개까지 운영할 수 있습니다.', 1101);
const IS_CLOSED = refuse(400, '폐쇄된 카페입니다.');

type CafeHandler = (cafe: CafeRecord, member: Member, request: ServiceRequest) => Answer;

const inCafe = (handle: CafeHandler) =>
  forMember((member, request) => {
    const cafe = findCafe(request, request.params.id);
    return cafe ? handle(cafe, member, request) : NO_SUCH_CAFE;
  });

const forOwner = (handle: CafeHandler) =>
  inCafe((cafe, member, request) => {
    if (cafe.ownerId !== member.id || cafe.kind === KIND.board) return refuse(403, '권한이 없습니다.');
    return cafe.state === STATE.open || cafe.state === STATE.closing
      ? handle(cafe, member, request)
      : IS_CLOSED;
  });

const isText = (text: unknown, longest: number): text is string =>
  typeof text === 'string' && text.trim() !== '' && text.length <= longest;

const toNameKey = (title: string) => title.replace(/\s/g, '').toLowerCase();

/** Names that differ only in spaces or letter case are one name. */
function refuseName(request: ServiceRequest, title: unknown): Answer | undefined {
  if (!isText(title, LONGEST.title)) return BAD_INPUT;
  const isTaken = communityOf(request).cafes.some((cafe) => toNameKey(cafe.title) === toNameKey(title));
  return isTaken ? NAME_IN_USE : undefined;
}

const refuseAnotherCafe = (member: Member, request: ServiceRequest) =>
  cafesRunBy(request, member).length >= MOST_CAFES ? TOO_MANY_CAFES : undefined;

function renaming({ nameChangedDaysAgo }: CafeRecord) {
  const daysLeft = Math.max(0, DAYS_BETWEEN_NAMES - (nameChangedDaysAgo ?? DAYS_BETWEEN_NAMES));
  return { updatable: daysLeft === 0, updatable_date: dateDaysAgo(-daysLeft).replaceAll('-', '.') };
}

function create(member: Member, request: ServiceRequest): Answer {
  const { title, description, enable_user, id_image } = (request.body ?? {}) as NewCafe;
  const refusal = refuseAnotherCafe(member, request) ?? refuseName(request, title);
  if (refusal) return refusal;
  const thumbnail = findPhoto(request, id_image);
  if (!isText(description, LONGEST.description) || ![0, 1].includes(enable_user) || (id_image && !thumbnail))
    return BAD_INPUT;
  const id = newId(request);
  communityOf(request).cafes.push({
    id,
    title: title.trim(),
    description,
    thumbnail,
    kind: KIND.cafe,
    state: STATE.open,
    ownerId: member.id,
    postingOpen: enable_user,
    memberCount: 1,
    memberIds: [member.id],
  });
  return ok<typeof requestForumCreate>({ id });
}

const edit: CafeHandler = (cafe, _, request) => {
  const { title, description, id_image } = (request.body ?? {}) as CafeChange;
  const thumbnail = findPhoto(request, id_image);
  if ((description !== undefined && !isText(description, LONGEST.description)) || (id_image && !thumbnail))
    return BAD_INPUT;
  if (title !== undefined) {
    if (!renaming(cafe).updatable) return refuse(400, '카페명은 3개월마다 수정 가능합니다.');
    const refusal = refuseName(request, title);
    if (refusal) return refusal;
    cafe.title = title.trim();
    cafe.nameChangedDaysAgo = 0;
  }
  cafe.description = description ?? cafe.description;
  cafe.thumbnail = thumbnail ?? cafe.thumbnail;
  return DONE;
};

/** A cafe without posts is gone at once. */
const close: CafeHandler = (cafe, _, request) => {
  if (postsIn(request, cafe).length === 0) {
    const community = communityOf(request);
    community.cafes = community.cafes.filter((other) => other !== cafe);
    community.posts = community.posts.filter(({ cafeId }) => cafeId !== cafe.id);
    return ok<typeof deleteForum>({ deleted_dt: new Date().toISOString() });
  }
  cafe.state = STATE.closing;
  cafe.closesInDays ??= DAYS_UNTIL_CLOSED;
  return ok<typeof deleteForum>({ deleted_dt: null });
};

const reopen: CafeHandler = (cafe) => {
  cafe.state = STATE.open;
  delete cafe.closesInDays;
  return DONE;
};

/** Joining twice counts once. */
const setMembership = (isJoined: boolean) =>
  inCafe((cafe, member) => {
    const { memberIds = [], memberCount = 0 } = cafe;
    cafe.memberIds = withId(memberIds, member.id, isJoined);
    cafe.memberCount = memberCount + cafe.memberIds.length - memberIds.length;
    return DONE;
  });

const report: CafeHandler = (cafe, member, { body }) => {
  if (!isText((body as { contents?: unknown } | undefined)?.contents, LONGEST.report)) return BAD_INPUT;
  cafe.reportedBy = withId(cafe.reportedBy ?? [], member.id, true);
  return DONE;
};

function takeThumbnail(_: Member, request: ServiceRequest): Answer {
  const picture = keepUpload(request, 'thumbnail');
  return picture
    ? ok<typeof requestForumThumbnailUpload>({ id_image: picture.id })
    : refuse(400, '이미지 파일을 확인해 주세요.');
}

function show(request: ServiceRequest): Answer {
  const cafe = findCafe(request, request.params.id);
  return cafe ? ok<typeof fetchForumInfoData>(cafeInfoOf(request, cafe)) : NO_SUCH_CAFE;
}

const checkCount = (member: Member, request: ServiceRequest) => refuseAnotherCafe(member, request) ?? DONE;
const checkName = (_: Member, request: ServiceRequest) =>
  refuseName(request, request.query.get('title')) ?? DONE;
const showRenaming = forOwner((cafe) => ok<typeof fetchForumTitleUpdatableData>(renaming(cafe)));

export const cafes: Feature = [
  onMember('main', 'GET', 'v7.1/forums/check/counts', checkCount),
  onMember('main', 'GET', 'v7.1/forums/check/title', checkName),
  onMember('main', 'POST', 'v7.1/forums/thumbnail', takeThumbnail),
  onMember('main', 'POST', 'v7.1/forums', create),
  on('main', 'GET', 'v7.1/forums/:id', show),
  on('main', 'GET', 'v7.1/forums/:id/date', showRenaming),
  on('main', 'PATCH', 'v7.1/forums/:id', forOwner(edit)),
  on('main', 'DELETE', 'v7.1/forums/:id', forOwner(close)),
  on('main', 'PUT', 'v7.1/forums/:id/activate', forOwner(reopen)),
  on('main', 'POST', 'v7.1/forums/:id/subscribe', setMembership(true)),
  on('main', 'DELETE', 'v7.1/forums/:id/subscribe', setMembership(false)),
  on('main', 'POST', 'v7.1/forums/:id/report', inCafe(report)),
];

import type {
  CommunityDraft,
  fetchCarColorData,
  fetchLinkPreviewData,
  fetchTemp,
  requestWriteSubmit,
} from '@/posts/postingApi';
import type { CommunityWritePayload } from '@/posts/postRequest';

import { findCar } from '../cars/catalogue';
import { getRgbColors } from '../cars/equipment';
import { createCommunityPostRoute, POST_PATH, type PostAction } from '../community/communityPostRoute';
import { BODY_READERS } from '../community/postBody';
import { addPost, BOARD, removePost, updatePost, getPictureUrl } from '../community/posts';
import type { CafeRecord } from '../community/records';
import { communityOf, findCafe, isClosedCafe } from '../community/store';
import {
  DONE,
  answerWithData,
  createRoute,
  refuse,
  type Answer,
  type Feature,
  type ServiceRequest,
} from '../http';
import { createMemberRoute, getSuspensionRefusal, type Member } from '../members';
import { createServiceState } from '../memory';

const INCOMPLETE = refuse(400, '게시글 내용을 확인해 주세요.');
const NOT_THE_AUTHOR = refuse(403, '글을 쓴 회원만 고치거나 지울 수 있습니다.');

/** Reads the post that the editor has sent. `content` is undefined if something is missing. */
function readPostContent(request: ServiceRequest) {
  const type = Number(request.params.type);
  const body = (request.body ?? {}) as CommunityWritePayload;
  return { type, body, content: BODY_READERS[type]?.(body, request) };
}

/**
 * True if the member can write a post in this cafe, or a notice if `isNotice` is true. The owner and the staff can write
 * both until the cafe is closed. Other members can write posts if the cafe allows that, and notices only with a special
 * `authority`.
 */
function canPost({ id, authority }: Member, cafe: CafeRecord, isNotice: boolean): boolean {
  const isHost = cafe.ownerId === id || !!cafe.staffIds?.includes(id);
  if (isClosedCafe(cafe) || (cafe.postingOpen === 0 && !isHost)) return false;
  return !isNotice || isHost || authority !== 'normal';
}

function createPost(member: Member, request: ServiceRequest): Answer {
  const { type, body, content } = readPostContent(request);
  const cafe = findCafe(request, body.id_forum ?? BOARD.all);
  const notice = body.notice === 'Y';
  if (!content || !cafe) return INCOMPLETE;
  if (!canPost(member, cafe, notice)) return refuse(403, '글을 쓸 수 있는 권한이 없습니다.');
  const { id } = addPost(request, { ...content, type, notice, cafeId: cafe.id, memberId: member.id });
  return answerWithData<typeof requestWriteSubmit>({ type, id_contents: id });
}

/**
 * Saves an edited post. The editor doesn't send the cafe, the notice mark, the tag, the vote or the title of a review
 * again, so the post keeps them.
 */
function changePost({ request, member, post }: PostAction): Answer {
  const { type, content } = readPostContent(request);
  const refusal = post.memberId === member.id ? getSuspensionRefusal(member) : NOT_THE_AUTHOR;
  if (refusal) return refusal;
  if (!content) return INCOMPLETE;

  const { cafeId, memberId, notice, topicTag = content.topicTag, vote = content.vote } = post;
  const title = content.title ?? post.title;
  updatePost(request, post, { ...content, title, type, cafeId, memberId, notice, topicTag, vote });
  return DONE;
}

function deletePost({ member, post }: PostAction): Answer {
  if (post.memberId !== member.id) return NOT_THE_AUTHOR;
  removePost(post);
  return DONE;
}

/**
 * The preview of a link in a post. The service never opens other websites: it copies the preview from a post with the
 * same link, or else shows the host name as the title. A host that ends in ".invalid" stands for a page without a title.
 */
function previewLink(request: ServiceRequest): Answer {
  const { url = '' } = (request.body ?? {}) as { url?: string };
  const host = /^https?:\/\/([^\s/?#]+\.[^\s/?#]+)\S*$/i.exec(url)?.[1];
  if (!host) return refuse(400, '확인할 수 없는 주소입니다.');
  if (host.endsWith('.invalid'))
    return answerWithData<typeof fetchLinkPreviewData>({ title: '', image: '', link: url });
  const blocks = communityOf(request).posts.flatMap((post) => post.blocks);
  const { title = host, image = { art: 'search' } } =
    blocks.find(({ link }) => link?.url === url)?.link ?? {};
  return answerWithData<typeof fetchLinkPreviewData>({
    title,
    image: getPictureUrl(request, image),
    link: url,
  });
}

function showCarColors({ params }: ServiceRequest): Answer {
  const car = findCar(params.gradeId);
  if (!car) return refuse(404, '차량을 찾을 수 없습니다.');
  return answerWithData<typeof fetchCarColorData>({
    exterior: getRgbColors(car, 'exterior'),
    interior: getRgbColors(car, 'interior'),
  });
}

/** The drafts of posts, by member id. Each member has only one. */
const draftsOf = createServiceState(() => new Map<number, CommunityDraft>());

function saveDraft({ id }: Member, request: ServiceRequest): Answer {
  draftsOf(request).set(id, { extra: request.body as CommunityDraft['extra'] });
  return DONE;
}

function deleteDraft({ id }: Member, request: ServiceRequest): Answer {
  draftsOf(request).delete(id);
  return DONE;
}

export const postWriting: Feature = [
  createMemberRoute(
    'main',
    'POST',
    'v7/community/:type',
    (member, request) => getSuspensionRefusal(member) ?? createPost(member, request),
  ),
  createCommunityPostRoute('PUT', POST_PATH, changePost),
  createCommunityPostRoute('DELETE', POST_PATH, deletePost),
  createMemberRoute('main', 'GET', 'v7/community/temp', ({ id }, request) =>
    answerWithData<typeof fetchTemp>(draftsOf(request).get(id) ?? null),
  ),
  createMemberRoute('main', 'POST', 'v7/community/:type/temp', saveDraft),
  createMemberRoute('main', 'DELETE', 'v7/community/temp', deleteDraft),
  createRoute('main', 'POST', 'v7/util/link/parse', previewLink),
  createRoute('main', 'GET', 'v7.1/car/grade/:gradeId/color', showCarColors),
];

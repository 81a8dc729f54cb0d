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
import { communityPostRoute, POST_PATH, type PostAction } from '../community/onPost';
import { BODY_READERS } from '../community/postBody';
import { addPost, BOARD, removePost, updatePost, getPictureUrl } from '../community/posts';
import type { CafeRecord } from '../community/records';
import { communityOf, findCafe, isClosedCafe } from '../community/store';
import { DONE, ok, on, refuse, type Answer, type Feature, type ServiceRequest } from '../http';
import { memberRoute, getSuspensionRefusal, type Member } from '../members';
import { createServiceState } from '../memory';

const INCOMPLETE = refuse(400, '게시글 내용을 확인해 주세요.');
const NOT_THE_AUTHOR = refuse(403, '글을 쓴 회원만 고치거나 지울 수 있습니다.');

function readPostContent(request: ServiceRequest) {
  const type = Number(request.params.type);
  const body = (request.body ?? {}) as CommunityWritePayload;
  return { type, body, said: BODY_READERS[type]?.(body, request) };
}

function canPost({ id, authority }: Member, cafe: CafeRecord, isNotice: boolean): boolean {
  const isHost = cafe.ownerId === id || !!cafe.staffIds?.includes(id);
  if (isClosedCafe(cafe) || (cafe.postingOpen === 0 && !isHost)) return false;
  return !isNotice || isHost || authority !== 'normal';
}

function createPost(member: Member, request: ServiceRequest): Answer {
  const { type, body, said } = readPostContent(request);
  const cafe = findCafe(request, body.id_forum ?? BOARD.all);
  const notice = body.notice === 'Y';
  if (!said || !cafe) return INCOMPLETE;
  if (!canPost(member, cafe, notice)) return refuse(403, '글을 쓸 수 있는 권한이 없습니다.');
  const { id } = addPost(request, { ...said, type, notice, cafeId: cafe.id, memberId: member.id });
  return ok<typeof requestWriteSubmit>({ type, id_contents: id });
}

/** The editor does not send a post's board, its votes or the title of a review again: they stay. So does a notice's mark. */
function changePost({ request, member, post }: PostAction): Answer {
  const { type, body, said } = readPostContent(request);
  const refusal = post.memberId === member.id ? getSuspensionRefusal(member) : NOT_THE_AUTHOR;
  if (refusal || !said) return refusal ?? INCOMPLETE;
  const { cafeId, memberId, notice, topicTag = said.topicTag, vote = said.vote } = post;
  // A review of another car is named after that one.
  const title = !body.title && said.car?.model === post.car?.model ? post.title : said.title;
  updatePost(request, post, { ...said, title, type, cafeId, memberId, notice, topicTag, vote });
  return DONE;
}

function deletePost({ member, post }: PostAction): Answer {
  if (post.memberId !== member.id) return NOT_THE_AUTHOR;
  removePost(post);
  return DONE;
}

/**
 * No outside address is fetched. A link that some post holds has the preview that it has there; any other is
 * called by its host. A host under ".invalid" stands for a page that has no title.
 */
function previewLink(request: ServiceRequest): Answer {
  const { url = '' } = (request.body ?? {}) as { url?: string };
  const host = /^https?:\/\/([^\s/?#]+\.[^\s/?#]+)\S*$/i.exec(url)?.[1];
  if (!host) return refuse(400, '확인할 수 없는 주소입니다.');
  if (host.endsWith('.invalid')) return ok<typeof fetchLinkPreviewData>({ title: '', image: '', link: url });
  const blocks = communityOf(request).posts.flatMap((post) => post.blocks);
  const { title = host, image = { art: 'search' } } =
    blocks.find(({ link }) => link?.url === url)?.link ?? {};
  return ok<typeof fetchLinkPreviewData>({ title, image: getPictureUrl(request, image), link: url });
}

function showCarColors({ params }: ServiceRequest): Answer {
  const car = findCar(params.gradeId);
  if (!car) return refuse(404, '차량을 찾을 수 없습니다.');
  return ok<typeof fetchCarColorData>({
    exterior: getRgbColors(car, 'exterior'),
    interior: getRgbColors(car, 'interior'),
  });
}

/** By member: each has one. */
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
  memberRoute(
    'main',
    'POST',
    'v7/community/:type',
    (member, request) => getSuspensionRefusal(member) ?? createPost(member, request),
  ),
  communityPostRoute('PUT', POST_PATH, changePost),
  communityPostRoute('DELETE', POST_PATH, deletePost),
  memberRoute('main', 'GET', 'v7/community/temp', ({ id }, request) =>
    ok<typeof fetchTemp>(draftsOf(request).get(id) ?? null),
  ),
  memberRoute('main', 'POST', 'v7/community/:type/temp', saveDraft),
  memberRoute('main', 'DELETE', 'v7/community/temp', deleteDraft),
  on('main', 'POST', 'v7/util/link/parse', previewLink),
  on('main', 'GET', 'v7.1/car/grade/:gradeId/color', showCarColors),
];

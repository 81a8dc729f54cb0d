import { COMMUNITY_TOPIC_TYPE as TOPIC, type TopicExcept } from '@/core/config/constants';
import { FORUM_ID } from '@/posts/forums';
import {
  isOnServer,
  getMediaKey,
  type ImageBlock,
  type LinkEntry,
  type MixedContentBlock,
} from '@/posts/mixedContent';
import type { CommunityWritePayload } from '@/posts/postRequest';
import {
  OWNER_REVIEW_ITEMS,
  REVIEW_CONTENT_TYPE,
  TEST_DRIVE_REVIEW_ITEMS,
  type RatedItem,
} from '@/posts/ratedItems';

import { findLinkAddress } from './linkAddress';
import { getCarName, hasEntries, type PostInProgress } from './postInProgress';
import { getStarField } from './reviews';

type Fields = (post: PostInProgress) => CommunityWritePayload;

const imageOf = (block: ImageBlock) => block.payload[getMediaKey(block)];

/** As it is sent. An address that nobody has confirmed is its own preview. */
function toSentLink({ url, data }: LinkEntry): LinkEntry {
  const link = data?.link ? undefined : findLinkAddress(url);
  return link ? { url: '', data: { title: link, link } } : { url, data };
}

function toSentBlock(block: MixedContentBlock): MixedContentBlock {
  if (block.type !== 'link') return block;
  const key = getMediaKey(block);
  return { ...block, payload: { [key]: toSentLink(block.payload[key]!) } };
}

/** Whether readers would see anything of the block. */
function isWorthSending(block: MixedContentBlock): boolean {
  if (block.type === 'text') return block.content !== '';
  if (block.type === 'link') return !!block.payload[getMediaKey(block)]?.data?.title;
  return isOnServer(imageOf(block)) && imageOf(block)?.imageId !== null;
}

const mixedBody: Fields = ({ inputData: { title, mixedContent }, imageData }) => {
  const blocks = mixedContent.filter((block) => !!block);
  const sent = blocks.map(toSentBlock).filter(isWorthSending);
  return {
    title,
    contents: blocks.map((block) => (block.type === 'text' ? `${block.content}\n` : '')).join(''),
    extra: JSON.stringify(sent),
    ...(hasEntries(imageData) && {
      images: sent.flatMap((block) => (block.type === 'image' ? [imageOf(block)?.imageId ?? null] : [])),
    }),
  };
};

const scoredReview: Fields = ({ inputData: { title, pros, cons }, starPointData }) => ({
  title,
  score: starPointData.starPoint,
  pros,
  cons,
});

const reviewItems = ({ inputData, starPointData }: PostInProgress, items: readonly RatedItem[]) =>
  (['allReview', ...items] as const).map((item) => ({
    id: REVIEW_CONTENT_TYPE[item],
    rating: starPointData[item === 'allReview' ? 'averagePoint' : getStarField(item)],
    review_detail: inputData[item],
  }));

const TOPIC_FIELDS: Record<number, Fields | undefined> = {
  [TOPIC.noti]: (post) => ({ ...mixedBody(post), notice: 'Y' }),
  [TOPIC.partner]: (post) => ({ ...mixedBody(post), id_forum: FORUM_ID.PARTNER }),
  [TOPIC.freeTopic]: mixedBody,
  [TOPIC.purchasingQuestion]: (post) => ({ ...mixedBody(post), price: post.inputData.budget }),
  [TOPIC.carIssue]: (post) => ({ ...mixedBody(post), id_cargrade: post.carData.gradeId }),
  [TOPIC.contentsStock]: ({ consultingCarData, inputData }) => ({
    id_cargrade: consultingCarData.gradeId,
    exterior_color: inputData.exteriorColor,
    interior_color: inputData.interiorColor,
    contents: inputData.content,
    title: getCarName(consultingCarData),
  }),
  [TOPIC.testDriveReview]: (post) => ({
    id_cargrade: post.carData.gradeId,
    price: post.inputData.price,
    pre_drive_review_details: reviewItems(post, TEST_DRIVE_REVIEW_ITEMS).map(({ id, ...item }) => ({
      review_type: id,
      ...item,
    })),
  }),
  [TOPIC.ownerReview]: (post) => ({
    id_cargrade: post.carData.gradeId,
    price: post.inputData.price,
    review_items: reviewItems(post, OWNER_REVIEW_ITEMS).map(({ id, ...item }) => ({
      id_review_item: id,
      ...item,
    })),
  }),
  [TOPIC.productReview]: (post) => ({
    ...scoredReview(post),
    id_carstuff_category: post.productCategoryData.productId,
    stuff_name: post.inputData.productName,
  }),
  [TOPIC.showroomReview]: (post) => ({ ...scoredReview(post), id_carbrand_show_room: post.showroomData.id }),
  [TOPIC.serviceCenterReview]: (post) => ({
    ...scoredReview(post),
    id_carbrand_as_center: post.serviceCenterData.id,
  }),
  [TOPIC.shortReview]: ({ carData, starPointData, inputData }) => ({
    id_cargrade: carData.gradeId,
    score: starPointData.starPoint,
    contents: inputData.content,
  }),
} satisfies Record<TopicExcept<'recall'>, Fields>;

/** What any topic may carry. A field without a value stays out. */
function commonFields(post: PostInProgress, forumId?: number): CommunityWritePayload {
  const tags = Object.values(post.carTagData);
  const fields: CommunityWritePayload = {
    images: Object.values(post.imageData).map(({ imageId }) => imageId ?? null),
    links: Object.values(post.linkPreviewerData).flatMap((link) => toSentLink(link).data ?? []),
    id_cargrades: tags.flatMap(({ gradeId }) => gradeId || []),
    id_carmodel_years: tags.flatMap(({ isNoGrade, yearId }) => (isNoGrade && yearId) || []),
    target1: post.carComparisonData.carOne?.gradeId,
    target2: post.carComparisonData.carTwo?.gradeId,
    id_forum: forumId,
  };
  return Object.fromEntries(
    Object.entries(fields).filter(([, value]) => (Array.isArray(value) ? value.length > 0 : value)),
  );
}

export const createCommunityWritePayload = (
  topic: number,
  post: PostInProgress,
  forumId?: number,
): CommunityWritePayload => ({
  ...commonFields(post, forumId),
  ...TOPIC_FIELDS[topic]?.(post),
});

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

/** Makes the fields of the request that depend on the topic. */
type CreateFields = (post: PostInProgress) => CommunityWritePayload;

const getImage = (block: ImageBlock) => block.payload[getMediaKey(block)];

/** Converts a link for the request. If its preview was never loaded, the address itself becomes the title. */
function toSentLink({ url, data }: LinkEntry): LinkEntry {
  const hasPreview = !!data?.link;
  const address = hasPreview ? undefined : findLinkAddress(url);
  return address ? { url: '', data: { title: address, link: address } } : { url, data };
}

function toSentBlock(block: MixedContentBlock): MixedContentBlock {
  if (block.type !== 'link') return block;
  const key = getMediaKey(block);
  return { ...block, payload: { [key]: toSentLink(block.payload[key]!) } };
}

/** False for blocks that would be invisible in the published post, such as empty texts. */
function isVisibleBlock(block: MixedContentBlock): boolean {
  if (block.type === 'text') return block.content !== '';
  if (block.type === 'link') return !!block.payload[getMediaKey(block)]?.data?.title;
  const image = getImage(block);
  return isOnServer(image) && image?.imageId !== null;
}

const createBodyFields: CreateFields = ({ inputData: { title, mixedContent }, imageData }) => {
  const blocks = mixedContent.filter((block) => !!block);
  const sentBlocks = blocks.map(toSentBlock).filter(isVisibleBlock);
  return {
    title,
    contents: blocks.map((block) => (block.type === 'text' ? `${block.content}\n` : '')).join(''),
    extra: JSON.stringify(sentBlocks),
    ...(hasEntries(imageData) && {
      images: sentBlocks.flatMap((block) =>
        block.type === 'image' ? [getImage(block)?.imageId ?? null] : [],
      ),
    }),
  };
};

const createScoreFields: CreateFields = ({ inputData: { title, pros, cons }, starPointData }) => ({
  title,
  score: starPointData.starPoint,
  pros,
  cons,
});

/** Returns the texts and stars of a long review. The first item is the review of the whole car. */
const createReviewItems = ({ inputData, starPointData }: PostInProgress, items: readonly RatedItem[]) =>
  (['allReview', ...items] as const).map((item) => ({
    id: REVIEW_CONTENT_TYPE[item],
    rating: starPointData[item === 'allReview' ? 'averagePoint' : getStarField(item)],
    review_detail: inputData[item],
  }));

const TOPIC_FIELDS: Record<number, CreateFields | undefined> = {
  [TOPIC.noti]: (post) => ({ ...createBodyFields(post), notice: 'Y' }),
  [TOPIC.partner]: (post) => ({ ...createBodyFields(post), id_forum: FORUM_ID.PARTNER }),
  [TOPIC.freeTopic]: createBodyFields,
  [TOPIC.purchasingQuestion]: (post) => ({ ...createBodyFields(post), price: post.inputData.budget }),
  [TOPIC.carIssue]: (post) => ({ ...createBodyFields(post), id_cargrade: post.carData.gradeId }),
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
    pre_drive_review_details: createReviewItems(post, TEST_DRIVE_REVIEW_ITEMS).map(({ id, ...item }) => ({
      review_type: id,
      ...item,
    })),
  }),
  [TOPIC.ownerReview]: (post) => ({
    id_cargrade: post.carData.gradeId,
    price: post.inputData.price,
    review_items: createReviewItems(post, OWNER_REVIEW_ITEMS).map(({ id, ...item }) => ({
      id_review_item: id,
      ...item,
    })),
  }),
  [TOPIC.productReview]: (post) => ({
    ...createScoreFields(post),
    id_carstuff_category: post.productCategoryData.productId,
    stuff_name: post.inputData.productName,
  }),
  [TOPIC.showroomReview]: (post) => ({
    ...createScoreFields(post),
    id_carbrand_show_room: post.showroomData.id,
  }),
  [TOPIC.serviceCenterReview]: (post) => ({
    ...createScoreFields(post),
    id_carbrand_as_center: post.serviceCenterData.id,
  }),
  [TOPIC.shortReview]: ({ carData, starPointData, inputData }) => ({
    id_cargrade: carData.gradeId,
    score: starPointData.starPoint,
    contents: inputData.content,
  }),
} satisfies Record<TopicExcept<'recall'>, CreateFields>;

/** Returns the fields that posts of all topics can have. Leaves out fields without a value. */
function createCommonFields(post: PostInProgress, forumId?: number): CommunityWritePayload {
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
  ...createCommonFields(post, forumId),
  ...TOPIC_FIELDS[topic]?.(post),
});

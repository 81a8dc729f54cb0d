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

/** Returns the fields of the request that are different for each topic. */
type CreateFields = (post: PostInProgress) => CommunityWritePayload;

const getImage = (block: ImageBlock) => block.payload[getMediaKey(block)];

/** If the user has not loaded the preview of a link, adds a simple one with the address as its title. */
function addMissingPreview(link: LinkEntry): LinkEntry {
  const hasPreview = !!link.data?.link;
  const address = hasPreview ? undefined : findLinkAddress(link.url);
  if (!address) return { url: link.url, data: link.data };
  return { url: '', data: { title: address, link: address } };
}

function addMissingPreviewToBlock(block: MixedContentBlock): MixedContentBlock {
  if (block.type !== 'link') return block;
  const key = getMediaKey(block);
  return { ...block, payload: { [key]: addMissingPreview(block.payload[key]!) } };
}

/** False for blocks that would be invisible in the published post, such as empty texts. */
function isVisibleBlock(block: MixedContentBlock): boolean {
  if (block.type === 'text') return block.content !== '';
  if (block.type === 'link') return !!block.payload[getMediaKey(block)]?.data?.title;
  const image = getImage(block);
  return isOnServer(image) && image?.imageId !== null;
}

/** Returns the fields of a post whose body is a list of texts, links and photos. */
const createBodyFields: CreateFields = ({ inputData: { title, mixedContent }, imageData }) => {
  const blocks = mixedContent.filter((block) => !!block);
  const plainText = blocks.map((block) => (block.type === 'text' ? `${block.content}\n` : '')).join('');
  const sentBlocks = blocks.map(addMissingPreviewToBlock).filter(isVisibleBlock);
  const imageIds = sentBlocks.flatMap((block) =>
    block.type === 'image' ? [getImage(block)?.imageId ?? null] : [],
  );
  return {
    title,
    contents: plainText,
    // The complete body.
    extra: JSON.stringify(sentBlocks),
    ...(hasEntries(imageData) && { images: imageIds }),
  };
};

/** Returns the common fields of all reviews with only one score. */
const createScoreFields: CreateFields = ({ inputData: { title, pros, cons }, starPointData }) => ({
  title,
  score: starPointData.starPoint,
  pros,
  cons,
});

/** Returns the text and the stars for the whole car, and then for each item of the review, such as the design. */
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

/** Returns the fields that posts of all topics can have, without empty ones. */
function createCommonFields(post: PostInProgress, forumId?: number): CommunityWritePayload {
  const tags = Object.values(post.carTagData);
  const { carOne, carTwo } = post.carComparisonData;
  const fields: CommunityWritePayload = {
    images: Object.values(post.imageData).map(({ imageId }) => imageId ?? null),
    links: Object.values(post.linkPreviewerData).flatMap((link) => addMissingPreview(link).data ?? []),
    // A car tag is for one grade or, if the user has chosen no grade, for a whole model.
    id_cargrades: tags.flatMap(({ gradeId }) => gradeId || []),
    id_carmodel_years: tags.flatMap(({ isNoGrade, yearId }) => (isNoGrade && yearId) || []),
    // The two cars between which readers can vote.
    target1: carOne?.gradeId,
    target2: carTwo?.gradeId,
    id_forum: forumId,
  };
  const hasValue = (value: unknown) => (Array.isArray(value) ? value.length > 0 : !!value);
  return Object.fromEntries(Object.entries(fields).filter(([, value]) => hasValue(value)));
}

/** Returns the body of the request that publishes or updates a post. */
export const createCommunityWritePayload = (
  topic: number,
  post: PostInProgress,
  forumId?: number,
): CommunityWritePayload => ({
  ...createCommonFields(post, forumId),
  ...TOPIC_FIELDS[topic]?.(post),
});

import type { UnknownAction } from '@reduxjs/toolkit';

import * as pickers from '@/cars/selectionListSlice';
import type { CarTag, VsCar } from '@/cars/types';
import { COMMUNITY_TOPIC_TYPE as TOPIC, type TopicExcept } from '@/core/config/constants';
import { isEmpty } from '@/core/utils';
import * as editor from '@/posts/editorSlice';
import type { StarField, PostTextField } from '@/posts/editorState';
import {
  createTextBlock,
  type ImageEntry,
  type LinkEntry,
  type MixedContentBlock,
} from '@/posts/mixedContent';
import { getTabIdxTopicType } from '@/posts/postRules';
import {
  OWNER_REVIEW_ITEMS,
  matchReviewsToItems,
  TEST_DRIVE_REVIEW_ITEMS,
  type RatedItem,
} from '@/posts/ratedItems';
import type { CommunityPost, Rating } from '@/posts/types';

import { getStarField } from '../rules/reviews';

type Post = Partial<CommunityPost>;
/** Makes the actions that copy one part of a published post into the editor. */
type CreateActions = (post: Post) => UnknownAction[];

const createTextAction = (target: PostTextField, value?: string | number) =>
  value ? [editor.handleInputValueChangeAction({ target, value: String(value) })] : [];

const createStarsAction = (target: StarField, rating?: Rating) =>
  Number(rating) ? [editor.handleStarPointChangeAction({ target, value: Number(rating) })] : [];

const copyText =
  (
    target: PostTextField,
    field: 'title' | 'contents' | 'price' | 'pros' | 'cons' | 'stuff_name',
  ): CreateActions =>
  (post) =>
    createTextAction(target, post[field]);

const copyScore: CreateActions = ({ rating }) => createStarsAction('starPoint', rating);

const copyCar: CreateActions = ({ car_brand, car_model, car_grade, id_cargrade }) => [
  pickers.handleCarDataSetAction({
    brand: car_brand,
    model: car_model,
    grade: car_grade,
    gradeId: id_cargrade,
  }),
];

const copyCarTags: CreateActions = ({ grades, models }) => {
  const gradeTags = (grades ?? []).map((grade) => ({
    ...getCommonTagFields(grade),
    price: grade.price,
    discountRate: grade.discount_rate,
    status: grade.state,
    gradeId: grade.id_cargrade,
  }));
  const modelTags = (models ?? []).map((model) => ({
    ...getCommonTagFields(model),
    isNoGrade: true,
    yearId: model.id_carmodel_year,
    modelId: model.id_carmodel,
    numOfGrades: model.grade_count,
    minPrice: model.min_price,
    maxPrice: model.max_price,
  }));
  const tags: CarTag[] = [...gradeTags, ...modelTags].map((tag, id) => ({ ...tag, id }));
  return [pickers.handleCarTagDataSetAction({ ...tags })];
};

/** The fields that tags of a grade and tags of a model have in common. */
const getCommonTagFields = (tag: NonNullable<Post['grades' | 'models']>[number]) => ({
  brand: tag.brand,
  model: tag.name,
  year: tag.year,
  grade: tag.grade,
  image: tag.image_url,
  rating: tag.rating,
});

/** Returns one of the two cars in a vote. Undefined if the post has no vote. */
function getVoteCar(post: Post, side: 'tg1' | 'tg2'): VsCar | undefined {
  const vsCar = {
    brand: post[`${side}_brand`],
    model: post[`${side}_model`],
    year: post[`${side}_model_year`],
    grade: post[`${side}_grade`],
    price: post[`${side}_price`],
    discountRate: post[`${side}_discount_rate`],
    status: post[`${side}_state`],
    rating: post[`${side}_rating`],
    image: post[`${side}_image`],
    gradeId: post[`${side}_id_cargrade`] ?? undefined,
  };
  return Object.values(vsCar).some(Boolean) ? vsCar : undefined;
}

const copyVote: CreateActions = (post) => {
  const [carOne, carTwo] = [getVoteCar(post, 'tg1'), getVoteCar(post, 'tg2')];
  return [pickers.handleCarComparisonDataSetAction({ ...(carOne && { carOne }), ...(carTwo && { carTwo }) })];
};

const getLinks = ({ links }: Post): LinkEntry[] => (links ?? []).map((data) => ({ data }));

const getImages = ({ images, id_images }: Post): ImageEntry[] =>
  (images ?? []).map((imagePath, position) => ({ imagePath, imageId: id_images?.[position] }));

const copyLinks: CreateActions = (post) => [
  editor.handleLinkPreviewerSetOnlyLegacyFormatAction({ ...getLinks(post) }),
];
const copyImages: CreateActions = (post) => [
  editor.handleImageDataSetOnlyLegacyFormatAction({ ...getImages(post) }),
];

/**
 * False for blocks of unknown types and for photos and links without data. The screen of the post doesn't show them
 * either.
 */
const isEditable = (block: MixedContentBlock | null) =>
  block?.type === 'text' || ((block?.type === 'image' || block?.type === 'link') && !isEmpty(block.payload));

/**
 * Returns the blocks of the post's body. Old posts have no blocks: their text comes first, then the links and photos.
 */
function getBlocks(post: Post): MixedContentBlock[] {
  if (post.mixedContent?.length) return post.mixedContent.filter(isEditable);
  return [
    createTextBlock(post.contents ?? ''),
    ...getLinks(post).map((link, key) => ({ type: 'link' as const, payload: { [key]: link } })),
    ...getImages(post).map((image, key) => ({ type: 'image' as const, payload: { [key]: image } })),
  ];
}

const copyBody: CreateActions = (post) => {
  const blocks = getBlocks(post);
  /** Returns all links or all photos of the body, by their keys. */
  const getEntries = (type: 'link' | 'image') =>
    Object.assign({}, ...blocks.map((block) => block.type === type && block.payload));
  return [
    editor.handleMixedContentDataSetAction(blocks),
    editor.handleLinkPreviewerSetOnlyLegacyFormatAction(getEntries('link')),
    editor.handleImageDataSetOnlyLegacyFormatAction(getEntries('image')),
  ];
};

const copyReviewItems =
  (items: readonly RatedItem[]): CreateActions =>
  ({ review_item }) => {
    const { overall, rated } = matchReviewsToItems(items, review_item);
    return [
      ...createTextAction('allReview', overall?.review_detail),
      ...rated.flatMap(({ item, rating, review_detail }) => [
        ...createTextAction(item, review_detail),
        ...createStarsAction(getStarField(item), rating),
      ]),
    ];
  };

const copyCategory: CreateActions = ({ id_carstuff_category: productId, carstuff_category: productName }) => [
  pickers.handleProductCategoryDataSetAction({ productId, productName }),
];
const copyShowroom: CreateActions = ({ id_carbrand_show_room: id, name }) => [
  pickers.handleShowroomDataSetAction({ id, name }),
];
const copyServiceCenter: CreateActions = ({ id_carbrand_as_center: id, name }) => [
  pickers.handleServiceCenterDataSetAction({ id, name }),
];

const mixedPost = [copyText('title', 'title'), copyText('content', 'contents'), copyBody];
const generalPost = [...mixedPost, copyCarTags, copyVote];
const scoredReview = [
  copyText('title', 'title'),
  copyText('pros', 'pros'),
  copyText('cons', 'cons'),
  copyScore,
  copyLinks,
  copyImages,
];

/**
 * Leaves out topics that an edit never has. The server returns posts of the partner's board with the topic `freeTopic`,
 * and a question about cars in stock can't be edited.
 */
type EditedTopic = TopicExcept<'partner' | 'contentsStock' | 'recall'>;

/** The parts that an edit copies, by the topic of the post. */
const COPIED_PARTS: Record<number, CreateActions[] | undefined> = {
  [TOPIC.noti]: generalPost,
  [TOPIC.freeTopic]: generalPost,
  [TOPIC.purchasingQuestion]: [...generalPost, copyText('budget', 'price')],
  [TOPIC.carIssue]: [copyCar, ...mixedPost],
  [TOPIC.testDriveReview]: [
    copyCar,
    copyText('price', 'price'),
    copyReviewItems(TEST_DRIVE_REVIEW_ITEMS),
    copyImages,
  ],
  [TOPIC.ownerReview]: [copyCar, copyText('price', 'price'), copyReviewItems(OWNER_REVIEW_ITEMS), copyImages],
  [TOPIC.productReview]: [...scoredReview, copyText('productName', 'stuff_name'), copyCategory],
  [TOPIC.showroomReview]: [...scoredReview, copyShowroom],
  [TOPIC.serviceCenterReview]: [...scoredReview, copyServiceCenter],
  [TOPIC.shortReview]: [copyCar, copyText('content', 'contents'), copyScore],
} satisfies Record<EditedTopic, CreateActions[]>;

/** Returns the topic of the post in the editor. The server returns a notice as a `freeTopic` with `notice: 'Y'`. */
function getEditorTopic(post: Post): number {
  const topic = getTabIdxTopicType(post.type ?? TOPIC.freeTopic, post);
  return topic === TOPIC.freeTopic && post.notice === 'Y' ? TOPIC.noti : topic;
}

/** Returns the actions that copy a published post into the editor. */
export function getPrefillActions(post: Post): UnknownAction[] {
  const topic = getEditorTopic(post);
  return [
    editor.handleCommunityTopicChangeAction(topic),
    ...(COPIED_PARTS[topic] ?? []).flatMap((createActions) => createActions(post)),
  ];
}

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
  matchRatingsToItems,
  TEST_DRIVE_REVIEW_ITEMS,
  type RatedItem,
} from '@/posts/ratedItems';
import type { CommunityPost, Rating } from '@/posts/types';

import { getStarField } from '../rules/reviews';

type Post = Partial<CommunityPost>;
/** Returns the actions that copy one part of a published post into the editor, such as its title or its photos. */
type CreatePrefillActions = (post: Post) => UnknownAction[];

const createTextAction = (target: PostTextField, value?: string | number) =>
  value ? [editor.handleInputValueChangeAction({ target, value: String(value) })] : [];

const createStarsAction = (target: StarField, rating?: Rating) =>
  Number(rating) ? [editor.handleStarPointChangeAction({ target, value: Number(rating) })] : [];

/** Returns a function that copies a text of the published post into the input `target` of the editor. */
const createTextPrefill =
  (
    target: PostTextField,
    postField: 'title' | 'contents' | 'price' | 'pros' | 'cons' | 'stuff_name',
  ): CreatePrefillActions =>
  (post) =>
    createTextAction(target, post[postField] ?? undefined);

const createScorePrefillActions: CreatePrefillActions = ({ rating }) =>
  createStarsAction('starPoint', rating);

/** Copies the car that the post is about. */
const createCarPrefillActions: CreatePrefillActions = (post) => [
  pickers.handleCarDataSetAction({
    brand: post.car_brand,
    model: post.car_model,
    grade: post.car_grade,
    gradeId: post.id_cargrade,
  }),
];

/** Copies the car tags. A tag is for one grade or for a whole model. */
const createCarTagPrefillActions: CreatePrefillActions = ({ grades, models }) => {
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
  // The store needs an object instead of an array: { 0: firstTag, 1: secondTag }.
  return [pickers.handleCarTagDataSetAction({ ...tags })];
};

const getCommonTagFields = (tag: NonNullable<Post['grades' | 'models']>[number]) => ({
  brand: tag.brand,
  model: tag.name,
  year: tag.year,
  grade: tag.grade,
  image: tag.image_url,
  rating: tag.rating,
});

/** Returns one of the two cars between which readers can vote. Undefined if the post has no vote. */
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
  const hasCar = Object.values(vsCar).some(Boolean);
  return hasCar ? vsCar : undefined;
}

const createVotePrefillActions: CreatePrefillActions = (post) => {
  const [carOne, carTwo] = [getVoteCar(post, 'tg1'), getVoteCar(post, 'tg2')];
  return [pickers.handleCarComparisonDataSetAction({ ...(carOne && { carOne }), ...(carTwo && { carTwo }) })];
};

const getLinks = ({ links }: Post): LinkEntry[] => (links ?? []).map((data) => ({ data }));

const getImages = ({ images, id_images }: Post): ImageEntry[] =>
  (images ?? []).map((imagePath, position) => ({ imagePath, imageId: id_images?.[position] }));

const createLinkPrefillActions: CreatePrefillActions = (post) => [
  editor.handleLinkPreviewerSetOnlyLegacyFormatAction({ ...getLinks(post) }),
];
const createImagePrefillActions: CreatePrefillActions = (post) => [
  editor.handleImageDataSetOnlyLegacyFormatAction({ ...getImages(post) }),
];

/** False for photos and links without data. They are also invisible on the screen of the post. */
const isEditable = (block: MixedContentBlock | null) =>
  block?.type === 'text' || ((block?.type === 'image' || block?.type === 'link') && !isEmpty(block.payload));

/** Returns the body of the post as a list of texts, links and photos. */
function getBodyBlocks(post: Post): MixedContentBlock[] {
  if (post.mixedContent?.length) return post.mixedContent.filter(isEditable);
  // Old posts have no such list. So put the text first, then all links, and then all photos.
  return [
    createTextBlock(post.contents ?? ''),
    ...getLinks(post).map((link, key) => ({ type: 'link' as const, payload: { [key]: link } })),
    ...getImages(post).map((image, key) => ({ type: 'image' as const, payload: { [key]: image } })),
  ];
}

/** Copies the body of the post. */
const createBodyPrefillActions: CreatePrefillActions = (post) => {
  const blocks = getBodyBlocks(post);
  // The store contains the links and photos twice: in the blocks of the body, and in one object for each type.
  const getPayloadsOfType = (type: 'link' | 'image') =>
    Object.assign({}, ...blocks.map((block) => block.type === type && block.payload));
  return [
    editor.handleMixedContentDataSetAction(blocks),
    editor.handleLinkPreviewerSetOnlyLegacyFormatAction(getPayloadsOfType('link')),
    editor.handleImageDataSetOnlyLegacyFormatAction(getPayloadsOfType('image')),
  ];
};

/**
 * Returns a function that copies a published review into the editor: the text and the stars for the whole car, and
 * those for each rated item.
 */
const createReviewPrefill =
  (items: readonly RatedItem[]): CreatePrefillActions =>
  ({ review_item }) => {
    const { overall, rated } = matchRatingsToItems(items, review_item);
    return [
      ...createTextAction('allReview', overall?.review_detail),
      ...rated.flatMap(({ item, rating, review_detail }) => [
        ...createTextAction(item, review_detail),
        ...createStarsAction(getStarField(item), rating),
      ]),
    ];
  };

const createCategoryPrefillActions: CreatePrefillActions = ({
  id_carstuff_category: productId,
  carstuff_category: productName,
}) => [pickers.handleProductCategoryDataSetAction({ productId, productName })];
const createShowroomPrefillActions: CreatePrefillActions = ({ id_carbrand_show_room: id, name }) => [
  pickers.handleShowroomDataSetAction({ id, name }),
];
const createServiceCenterPrefillActions: CreatePrefillActions = ({ id_carbrand_as_center: id, name }) => [
  pickers.handleServiceCenterDataSetAction({ id, name }),
];

const mixedPost = [
  createTextPrefill('title', 'title'),
  createTextPrefill('content', 'contents'),
  createBodyPrefillActions,
];
const generalPost = [...mixedPost, createCarTagPrefillActions, createVotePrefillActions];
const scoredReview = [
  createTextPrefill('title', 'title'),
  createTextPrefill('pros', 'pros'),
  createTextPrefill('cons', 'cons'),
  createScorePrefillActions,
  createLinkPrefillActions,
  createImagePrefillActions,
];

/**
 * The topics that an edited post can have. The server returns posts of the partner's board as `freeTopic`. Questions
 * about cars in stock can't be edited.
 */
type EditedTopic = TopicExcept<'partner' | 'contentsStock' | 'recall'>;

/** For each topic, the parts of a published post that are copied into the editor. */
const COPIED_PARTS: Record<number, CreatePrefillActions[] | undefined> = {
  [TOPIC.noti]: generalPost,
  [TOPIC.freeTopic]: generalPost,
  [TOPIC.purchasingQuestion]: [...generalPost, createTextPrefill('budget', 'price')],
  [TOPIC.carIssue]: [createCarPrefillActions, ...mixedPost],
  [TOPIC.testDriveReview]: [
    createCarPrefillActions,
    createTextPrefill('price', 'price'),
    createReviewPrefill(TEST_DRIVE_REVIEW_ITEMS),
    createImagePrefillActions,
  ],
  [TOPIC.ownerReview]: [
    createCarPrefillActions,
    createTextPrefill('price', 'price'),
    createReviewPrefill(OWNER_REVIEW_ITEMS),
    createImagePrefillActions,
  ],
  [TOPIC.productReview]: [
    ...scoredReview,
    createTextPrefill('productName', 'stuff_name'),
    createCategoryPrefillActions,
  ],
  [TOPIC.showroomReview]: [...scoredReview, createShowroomPrefillActions],
  [TOPIC.serviceCenterReview]: [...scoredReview, createServiceCenterPrefillActions],
  [TOPIC.shortReview]: [
    createCarPrefillActions,
    createTextPrefill('content', 'contents'),
    createScorePrefillActions,
  ],
} satisfies Record<EditedTopic, CreatePrefillActions[]>;

/** Returns the topic that a published post has in the editor. */
function getEditorTopic(post: Post): number {
  const topic = getTabIdxTopicType(post.type ?? TOPIC.freeTopic, post);
  const isNotice = topic === TOPIC.freeTopic && post.notice === 'Y';
  return isNotice ? TOPIC.noti : topic;
}

/** Returns the actions that copy a published post into the editor. */
export function getPrefillActions(post: Post): UnknownAction[] {
  const topic = getEditorTopic(post);
  return [
    editor.handleCommunityTopicChangeAction(topic),
    ...(COPIED_PARTS[topic] ?? []).flatMap((createActions) => createActions(post)),
  ];
}

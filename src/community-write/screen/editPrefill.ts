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
type Step = (post: Post) => UnknownAction[];

const setText = (target: PostTextField, value?: string | number) =>
  value ? [editor.handleInputValueChangeAction({ target, value: String(value) })] : [];

const setStars = (target: StarField, rating?: Rating) =>
  Number(rating) ? [editor.handleStarPointChangeAction({ target, value: Number(rating) })] : [];

const text =
  (target: PostTextField, field: 'title' | 'contents' | 'price' | 'pros' | 'cons' | 'stuff_name'): Step =>
  (post) =>
    setText(target, post[field]);

const score: Step = ({ rating }) => setStars('starPoint', rating);

const car: Step = ({ car_brand, car_model, car_grade, id_cargrade }) => [
  pickers.handleCarDataSetAction({
    brand: car_brand,
    model: car_model,
    grade: car_grade,
    gradeId: id_cargrade,
  }),
];

const carTags: Step = ({ grades, models }) => {
  const gradeTags = (grades ?? []).map((grade) => ({
    ...describeTag(grade),
    price: grade.price,
    discountRate: grade.discount_rate,
    status: grade.state,
    gradeId: grade.id_cargrade,
  }));
  const modelTags = (models ?? []).map((model) => ({
    ...describeTag(model),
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

const describeTag = (tag: NonNullable<Post['grades' | 'models']>[number]) => ({
  brand: tag.brand,
  model: tag.name,
  year: tag.year,
  grade: tag.grade,
  image: tag.image_url,
  rating: tag.rating,
});

function voteSideOf(post: Post, side: 'tg1' | 'tg2'): VsCar | undefined {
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

const vote: Step = (post) => {
  const [carOne, carTwo] = [voteSideOf(post, 'tg1'), voteSideOf(post, 'tg2')];
  return [pickers.handleCarComparisonDataSetAction({ ...(carOne && { carOne }), ...(carTwo && { carTwo }) })];
};

const linksOf = ({ links }: Post): LinkEntry[] => (links ?? []).map((data) => ({ data }));

const imagesOf = ({ images, id_images }: Post): ImageEntry[] =>
  (images ?? []).map((imagePath, position) => ({ imagePath, imageId: id_images?.[position] }));

const links: Step = (post) => [editor.handleLinkPreviewerSetOnlyLegacyFormatAction({ ...linksOf(post) })];
const images: Step = (post) => [editor.handleImageDataSetOnlyLegacyFormatAction({ ...imagesOf(post) })];

/** The post's screen skips a block of an unknown kind or without an entry, and so must the editor. */
const isEditable = (block: MixedContentBlock | null) =>
  block?.type === 'text' || ((block?.type === 'image' || block?.type === 'link') && !isEmpty(block.payload));

/** A post from before bodies had blocks gets them in the order in which the editor then showed its parts. */
const blocksOf = (post: Post): MixedContentBlock[] =>
  post.mixedContent?.length
    ? post.mixedContent.filter(isEditable)
    : [
        createTextBlock(post.contents ?? ''),
        ...linksOf(post).map((link, key) => ({ type: 'link' as const, payload: { [key]: link } })),
        ...imagesOf(post).map((image, key) => ({ type: 'image' as const, payload: { [key]: image } })),
      ];

const body: Step = (post) => {
  const blocks = blocksOf(post);
  const entriesOf = (type: 'link' | 'image') =>
    Object.assign({}, ...blocks.map((block) => block.type === type && block.payload));
  return [
    editor.handleMixedContentDataSetAction(blocks),
    editor.handleLinkPreviewerSetOnlyLegacyFormatAction(entriesOf('link')),
    editor.handleImageDataSetOnlyLegacyFormatAction(entriesOf('image')),
  ];
};

const reviewItems =
  (items: readonly RatedItem[]): Step =>
  ({ review_item }) => {
    const { overall, rated } = matchReviewsToItems(items, review_item);
    return [
      ...setText('allReview', overall?.review_detail),
      ...rated.flatMap(({ item, rating, review_detail }) => [
        ...setText(item, review_detail),
        ...setStars(getStarField(item), rating),
      ]),
    ];
  };

const category: Step = ({ id_carstuff_category: productId, carstuff_category: productName }) => [
  pickers.handleProductCategoryDataSetAction({ productId, productName }),
];
const showroom: Step = ({ id_carbrand_show_room: id, name }) => [
  pickers.handleShowroomDataSetAction({ id, name }),
];
const serviceCenter: Step = ({ id_carbrand_as_center: id, name }) => [
  pickers.handleServiceCenterDataSetAction({ id, name }),
];

const mixedPost = [text('title', 'title'), text('content', 'contents'), body];
const openPost = [...mixedPost, carTags, vote];
const scoredReview = [
  text('title', 'title'),
  text('pros', 'pros'),
  text('cons', 'cons'),
  score,
  links,
  images,
];

/** The server gives the partner's posts back as free ones. A stock inquiry is never edited. */
type EditedTopic = TopicExcept<'partner' | 'contentsStock' | 'recall'>;

const STEPS: Record<number, Step[] | undefined> = {
  [TOPIC.noti]: openPost,
  [TOPIC.freeTopic]: openPost,
  [TOPIC.purchasingQuestion]: [...openPost, text('budget', 'price')],
  [TOPIC.carIssue]: [car, ...mixedPost],
  [TOPIC.testDriveReview]: [car, text('price', 'price'), reviewItems(TEST_DRIVE_REVIEW_ITEMS), images],
  [TOPIC.ownerReview]: [car, text('price', 'price'), reviewItems(OWNER_REVIEW_ITEMS), images],
  [TOPIC.productReview]: [...scoredReview, text('productName', 'stuff_name'), category],
  [TOPIC.showroomReview]: [...scoredReview, showroom],
  [TOPIC.serviceCenterReview]: [...scoredReview, serviceCenter],
  [TOPIC.shortReview]: [car, text('content', 'contents'), score],
} satisfies Record<EditedTopic, Step[]>;

/** A notice comes as a free post with a mark. */
function topicOf(post: Post): number {
  const topic = getTabIdxTopicType(post.type ?? TOPIC.freeTopic, post);
  return topic === TOPIC.freeTopic && post.notice === 'Y' ? TOPIC.noti : topic;
}

/** The actions that copy a post into the editor and the picker results. */
export function getPrefillActions(post: Post): UnknownAction[] {
  const topic = topicOf(post);
  return [
    editor.handleCommunityTopicChangeAction(topic),
    ...(STEPS[topic] ?? []).flatMap((step) => step(post)),
  ];
}

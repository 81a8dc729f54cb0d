import {
  COMMUNITY_TOPIC_TYPE as TOPIC,
  REQUIRED_NUM_OF_OWNER_REVIEW_IMAGE,
  REQUIRED_NUM_OF_TEST_DRIVE_REVIEW_IMAGE,
  type TopicExcept,
} from '@/core/config/constants';
import type { EditorState, StarField, PostTextField } from '@/posts/editorState';
import type { LinkEntry } from '@/posts/mixedContent';
import { OWNER_REVIEW_ITEMS, TEST_DRIVE_REVIEW_ITEMS, type RatedItem } from '@/posts/ratedItems';
import { isUploading, UPLOAD_RUNNING } from '@/ui/pictures/upload';

import { findLinkAddress, INVALID_LINK_MESSAGE } from './linkAddress';
import { countEntries, hasEntries, type PostInProgress } from './postInProgress';
import { getReviewLength, MIN_OWNER_REVIEW_LENGTH, getStarField } from './reviews';

type Test = (post: PostInProgress) => boolean;

/** One thing that a form asks for: whether it is good enough to send, and whether it has been begun. */
type Input = { isDone: Test; isBegun: Test };

const checkEmptyStr = (text: string | number = '') => /\S/.test(String(text));

const text = (field: PostTextField, minLength = 0): Input => ({
  isDone: ({ inputData }) =>
    checkEmptyStr(inputData[field]) && getReviewLength(String(inputData[field])) >= minLength,
  isBegun: ({ inputData }) => inputData[field] !== '',
});

const whole = (test: Test): Input => ({ isDone: test, isBegun: test });
const optional = ({ isBegun }: Input): Input => ({ isDone: () => true, isBegun });

const stars = (field: StarField) => whole(({ starPointData }) => starPointData[field] > 0);

type RecordField = Extract<keyof PostInProgress, `${string}Data`>;
const choice = (field: RecordField) => whole((post) => hasEntries(post[field] ?? {}));

const photos = (count: number): Input => ({
  ...choice('imageData'),
  isDone: ({ imageData }) => countEntries(imageData) >= count,
});

const vote: Input = {
  ...choice('carComparisonData'),
  isDone: ({ carComparisonData }) => countEntries(carComparisonData) !== 1,
};

/** A photo or a link is a body too. */
const bodyHas =
  (test: (text: string) => boolean): Test =>
  ({ inputData }) => {
    const [first, second] = inputData.mixedContent.filter((block) => !!block);
    return !!second || (first?.type === 'text' && test(first.content));
  };
const body: Input = { isDone: bodyHas(checkEmptyStr), isBegun: bodyHas((content) => content !== '') };

const attachments = [optional(choice('linkPreviewerData')), optional(choice('imageData'))];
const mixedPost = [text('title'), body, optional(text('content')), ...attachments];
const openPost = [...mixedPost, vote, optional(choice('carTagData'))];
const scoredReview = [text('title'), stars('starPoint'), text('pros'), text('cons'), ...attachments];

const longReview = (items: readonly RatedItem[], photoCount: number, minLength?: number) => [
  choice('carData'),
  text('price'),
  photos(photoCount),
  text('allReview', minLength),
  ...items.flatMap((item) => [text(item, minLength), stars(getStarField(item))]),
];

const INPUTS: Record<number, Input[] | undefined> = {
  [TOPIC.noti]: openPost,
  [TOPIC.partner]: openPost,
  [TOPIC.freeTopic]: openPost,
  [TOPIC.purchasingQuestion]: [...openPost, text('budget')],
  [TOPIC.carIssue]: [...mixedPost, choice('carData')],
  [TOPIC.contentsStock]: [
    choice('consultingCarData'),
    text('exteriorColor'),
    text('interiorColor'),
    text('content'),
    ...attachments,
  ],
  [TOPIC.testDriveReview]: longReview(TEST_DRIVE_REVIEW_ITEMS, REQUIRED_NUM_OF_TEST_DRIVE_REVIEW_IMAGE),
  [TOPIC.ownerReview]: longReview(
    OWNER_REVIEW_ITEMS,
    REQUIRED_NUM_OF_OWNER_REVIEW_IMAGE,
    MIN_OWNER_REVIEW_LENGTH,
  ),
  [TOPIC.productReview]: [...scoredReview, choice('productCategoryData'), text('productName')],
  [TOPIC.showroomReview]: [...scoredReview, choice('showroomData')],
  [TOPIC.serviceCenterReview]: [...scoredReview, choice('serviceCenterData')],
  [TOPIC.shortReview]: [choice('carData'), stars('starPoint'), text('content')],
} satisfies Record<TopicExcept<'recall'>, Input[]>;

export const hasForm = (topic = 0) => topic in INPUTS;

export const checkIsSubmitBtnActive = (topic: number, post: PostInProgress) =>
  INPUTS[topic]?.every(({ isDone }) => isDone(post)) ?? false;

/** Whether the form holds anything that a change of topic would throw away. */
export const checkIsFilled = (topic: number, post: PostInProgress) =>
  INPUTS[topic]?.some(({ isBegun }) => isBegun(post)) ?? false;

const INCOMPLETE_MESSAGE = '모든 항목을 입력해주세요.';

const isNoAddress = ({ url, data }: LinkEntry) => !!url?.trim() && !data?.link && !findLinkAddress(url);

/**
 * Why the post can't be sent yet, in words for its writer. The flag of the upload requests cannot tell: the first
 * answer ends it, and a removed photo keeps it.
 */
export function findSubmitProblem(post: EditorState, isComplete: boolean): string | undefined {
  if (!isComplete) return INCOMPLETE_MESSAGE;
  if (Object.values(post.linkPreviewerData).some(isNoAddress)) return INVALID_LINK_MESSAGE;
  return countPendingUploads(post.imageData) > 0 ? UPLOAD_RUNNING : undefined;
}

export const countPendingUploads = (images: EditorState['imageData'] = {}) =>
  Object.values(images).filter(isUploading).length;

export const PHOTO_REQUIRED_MESSAGE = '차량 사진은 필수로 등록해주세요';

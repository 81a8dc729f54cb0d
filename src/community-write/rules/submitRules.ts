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

/**
 * One input of a form. `isDone` is true if the post can be sent with it, `hasInput` if the user has entered anything.
 */
type Input = { isDone: Test; hasInput: Test };

const checkEmptyStr = (text: string | number = '') => /\S/.test(String(text));

const textInput = (field: PostTextField, minLength = 0): Input => ({
  isDone: ({ inputData }) =>
    checkEmptyStr(inputData[field]) && getReviewLength(String(inputData[field])) >= minLength,
  hasInput: ({ inputData }) => inputData[field] !== '',
});

/** An input that is complete as soon as the user has chosen something. */
const chosenInput = (isChosen: Test): Input => ({ isDone: isChosen, hasInput: isChosen });
const optional = ({ hasInput }: Input): Input => ({ isDone: () => true, hasInput });

const starsInput = (field: StarField) => chosenInput(({ starPointData }) => starPointData[field] > 0);

type RecordField = Extract<keyof PostInProgress, `${string}Data`>;
/** An input whose value is an object. The object is empty until the user has chosen or added something. */
const recordInput = (field: RecordField) => chosenInput((post) => hasEntries(post[field] ?? {}));

const photosInput = (minCount: number): Input => ({
  ...recordInput('imageData'),
  isDone: ({ imageData }) => countEntries(imageData) >= minCount,
});

/** A vote is optional, but it needs two cars. A post with only one of them can't be sent. */
const voteInput: Input = {
  ...recordInput('carComparisonData'),
  isDone: ({ carComparisonData }) => countEntries(carComparisonData) !== 1,
};

/** True if the body contains a photo or a link, or a text that passes the test. */
const isBodyFilled =
  (testText: (text: string) => boolean): Test =>
  ({ inputData }) => {
    const [firstBlock, secondBlock] = inputData.mixedContent.filter((block) => !!block);
    // Every body has a text block. A second block means that there is a photo or a link.
    return !!secondBlock || (firstBlock?.type === 'text' && testText(firstBlock.content));
  };
const bodyInput: Input = {
  isDone: isBodyFilled(checkEmptyStr),
  hasInput: isBodyFilled((text) => text !== ''),
};

const attachments = [optional(recordInput('linkPreviewerData')), optional(recordInput('imageData'))];
const mixedPost = [textInput('title'), bodyInput, optional(textInput('content')), ...attachments];
const generalPost = [...mixedPost, voteInput, optional(recordInput('carTagData'))];
const scoredReview = [
  textInput('title'),
  starsInput('starPoint'),
  textInput('pros'),
  textInput('cons'),
  ...attachments,
];

const longReview = (items: readonly RatedItem[], minPhotoCount: number, minTextLength?: number) => [
  recordInput('carData'),
  textInput('price'),
  photosInput(minPhotoCount),
  textInput('allReview', minTextLength),
  ...items.flatMap((item) => [textInput(item, minTextLength), starsInput(getStarField(item))]),
];

/** The inputs of each topic's form. */
const INPUTS: Record<number, Input[] | undefined> = {
  [TOPIC.noti]: generalPost,
  [TOPIC.partner]: generalPost,
  [TOPIC.freeTopic]: generalPost,
  [TOPIC.purchasingQuestion]: [...generalPost, textInput('budget')],
  [TOPIC.carIssue]: [...mixedPost, recordInput('carData')],
  [TOPIC.contentsStock]: [
    recordInput('consultingCarData'),
    textInput('exteriorColor'),
    textInput('interiorColor'),
    textInput('content'),
    ...attachments,
  ],
  [TOPIC.testDriveReview]: longReview(TEST_DRIVE_REVIEW_ITEMS, REQUIRED_NUM_OF_TEST_DRIVE_REVIEW_IMAGE),
  [TOPIC.ownerReview]: longReview(
    OWNER_REVIEW_ITEMS,
    REQUIRED_NUM_OF_OWNER_REVIEW_IMAGE,
    MIN_OWNER_REVIEW_LENGTH,
  ),
  [TOPIC.productReview]: [...scoredReview, recordInput('productCategoryData'), textInput('productName')],
  [TOPIC.showroomReview]: [...scoredReview, recordInput('showroomData')],
  [TOPIC.serviceCenterReview]: [...scoredReview, recordInput('serviceCenterData')],
  [TOPIC.shortReview]: [recordInput('carData'), starsInput('starPoint'), textInput('content')],
} satisfies Record<TopicExcept<'recall'>, Input[]>;

/** True if `CommunityWriteScreen` has a form for the topic. */
export const hasForm = (topic = 0) => topic in INPUTS;

export const checkIsSubmitBtnActive = (topic: number, post: PostInProgress) =>
  INPUTS[topic]?.every(({ isDone }) => isDone(post)) ?? false;

/** True if the form contains input, which a change of the topic would delete. */
export const checkIsFilled = (topic: number, post: PostInProgress) =>
  INPUTS[topic]?.some(({ hasInput }) => hasInput(post)) ?? false;

const INCOMPLETE_MESSAGE = '모든 항목을 입력해주세요.';

/** True if the user has typed a text into a link's input that contains no web address. */
function isInvalidLink({ url, data }: LinkEntry): boolean {
  const hasPreview = !!data?.link;
  return !!url?.trim() && !hasPreview && !findLinkAddress(url);
}

/**
 * Returns a message for the user that says why the post can't be sent yet. Undefined if it can be sent. `isComplete` is
 * true if all required inputs are filled.
 */
export function findSubmitProblem(post: EditorState, isComplete: boolean): string | undefined {
  if (!isComplete) return INCOMPLETE_MESSAGE;
  if (Object.values(post.linkPreviewerData).some(isInvalidLink)) return INVALID_LINK_MESSAGE;
  return countPendingUploads(post.imageData) > 0 ? UPLOAD_RUNNING : undefined;
}

/**
 * Counts the photos that are still uploading. The flag `isImageUploadRequesting` can't be used for this, because it
 * becomes false when the first of several uploads ends.
 */
export const countPendingUploads = (images: EditorState['imageData'] = {}) =>
  Object.values(images).filter(isUploading).length;

export const PHOTO_REQUIRED_MESSAGE = '차량 사진은 필수로 등록해주세요';

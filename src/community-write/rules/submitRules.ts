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

type PostCheck = (post: PostInProgress) => boolean;

/** The rules for one input of a form: if the user has entered anything, and if that is enough to send the post. */
type InputRules = { isDone: PostCheck; hasInput: PostCheck };

const checkEmptyStr = (text: string | number = '') => /\S/.test(String(text));

const textInput = (field: PostTextField, minLength = 0): InputRules => ({
  isDone: ({ inputData }) =>
    checkEmptyStr(inputData[field]) && getReviewLength(String(inputData[field])) >= minLength,
  hasInput: ({ inputData }) => inputData[field] !== '',
});

/** The rules for an input in which the user only has to choose something. */
const chosenInput = (isChosen: PostCheck): InputRules => ({ isDone: isChosen, hasInput: isChosen });
const makeOptional = ({ hasInput }: InputRules): InputRules => ({ isDone: () => true, hasInput });

const starsInput = (field: StarField) => chosenInput(({ starPointData }) => starPointData[field] > 0);

type RecordField = Extract<keyof PostInProgress, `${string}Data`>;
/** The rules for an input whose value is an object, such as a car. The object is empty if nothing is chosen. */
const recordInput = (field: RecordField) => chosenInput((post) => hasEntries(post[field] ?? {}));

const photosInput = (minCount: number): InputRules => ({
  ...recordInput('imageData'),
  isDone: ({ imageData }) => countEntries(imageData) >= minCount,
});

/** The vote between two cars is optional. But if the user has chosen one car, the other one is required, too. */
const voteInput: InputRules = {
  ...recordInput('carComparisonData'),
  isDone: ({ carComparisonData }) => countEntries(carComparisonData) !== 1,
};

/** Returns a function that checks if a post has a photo, a link, or a text that `isSuitableText` accepts. */
const createBodyCheck =
  (isSuitableText: (text: string) => boolean): PostCheck =>
  ({ inputData }) => {
    // The body always begins with a text. It has a second block only if the user has added a photo or a link.
    const [firstText, secondBlock] = inputData.mixedContent.filter((block) => !!block);
    const hasPhotoOrLink = !!secondBlock;
    return hasPhotoOrLink || (firstText?.type === 'text' && isSuitableText(firstText.content));
  };
const bodyInput: InputRules = {
  isDone: createBodyCheck(checkEmptyStr),
  hasInput: createBodyCheck((text) => text !== ''),
};

const attachments = [makeOptional(recordInput('linkPreviewerData')), makeOptional(recordInput('imageData'))];
const mixedPost = [textInput('title'), bodyInput, makeOptional(textInput('content')), ...attachments];
const generalPost = [...mixedPost, voteInput, makeOptional(recordInput('carTagData'))];
const scoredReview = [
  textInput('title'),
  starsInput('starPoint'),
  textInput('pros'),
  textInput('cons'),
  ...attachments,
];

/** Returns the rules for a long review. It has a text and stars for each item, such as the design. */
const createLongReviewRules = (
  items: readonly RatedItem[],
  minPhotoCount: number,
  minTextLength?: number,
) => [
  recordInput('carData'),
  textInput('price'),
  photosInput(minPhotoCount),
  textInput('allReview', minTextLength),
  ...items.flatMap((item) => [textInput(item, minTextLength), starsInput(getStarField(item))]),
];

/** For each topic, the rules for the inputs of its form. */
const INPUT_RULES: Record<number, InputRules[] | undefined> = {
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
  [TOPIC.testDriveReview]: createLongReviewRules(
    TEST_DRIVE_REVIEW_ITEMS,
    REQUIRED_NUM_OF_TEST_DRIVE_REVIEW_IMAGE,
  ),
  [TOPIC.ownerReview]: createLongReviewRules(
    OWNER_REVIEW_ITEMS,
    REQUIRED_NUM_OF_OWNER_REVIEW_IMAGE,
    MIN_OWNER_REVIEW_LENGTH,
  ),
  [TOPIC.productReview]: [...scoredReview, recordInput('productCategoryData'), textInput('productName')],
  [TOPIC.showroomReview]: [...scoredReview, recordInput('showroomData')],
  [TOPIC.serviceCenterReview]: [...scoredReview, recordInput('serviceCenterData')],
  [TOPIC.shortReview]: [recordInput('carData'), starsInput('starPoint'), textInput('content')],
} satisfies Record<TopicExcept<'recall'>, InputRules[]>;

/** True if `CommunityWriteScreen` has a form for the topic. */
export const hasForm = (topic = 0) => topic in INPUT_RULES;

export const checkIsSubmitBtnActive = (topic: number, post: PostInProgress) =>
  INPUT_RULES[topic]?.every(({ isDone }) => isDone(post)) ?? false;

/** True if the user has entered anything in the form of this topic. */
export const checkIsFilled = (topic: number, post: PostInProgress) =>
  INPUT_RULES[topic]?.some(({ hasInput }) => hasInput(post)) ?? false;

const INCOMPLETE_MESSAGE = '모든 항목을 입력해주세요.';

/** True if the user has typed something into the input for a link that contains no web address. */
function isInvalidLink({ url, data }: LinkEntry): boolean {
  const hasPreview = !!data?.link;
  return !!url?.trim() && !hasPreview && !findLinkAddress(url);
}

/** Returns a message that says why the post can't be sent yet, or undefined if it can be sent. */
export function findSubmitProblem(post: EditorState, isComplete: boolean): string | undefined {
  if (!isComplete) return INCOMPLETE_MESSAGE;
  if (Object.values(post.linkPreviewerData).some(isInvalidLink)) return INVALID_LINK_MESSAGE;
  return countPendingUploads(post.imageData) > 0 ? UPLOAD_RUNNING : undefined;
}

/** Counts the photos that are still uploading. */
export const countPendingUploads = (images: EditorState['imageData'] = {}) =>
  Object.values(images).filter(isUploading).length;

export const PHOTO_REQUIRED_MESSAGE = '차량 사진은 필수로 등록해주세요';

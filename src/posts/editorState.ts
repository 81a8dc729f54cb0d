import type { SentMark } from '@/core/api/sending';
import type { LoadError } from '@/core/state/loadReducers';

import {
  createTextBlock,
  type ImageEntry,
  type EntriesByKey,
  type LinkEntry,
  type LinkPreview,
  type BlockSlots,
} from './mixedContent';
import type { CreatedPost } from './postRequest';
import type { RatedItem } from './ratedItems';

const emptyAnswers: Record<RatedItem, string> = {
  performance: '',
  design: '',
  option: '',
  maintenance: '',
  fuelEfficiency: '',
};

const emptyTexts = {
  title: '',
  content: '',
  budget: '',
  productName: '',
  pros: '',
  cons: '',
  price: '',
  allReview: '',
  ...emptyAnswers,
  interiorColor: '',
  exteriorColor: '',
};

export type PostTextField = keyof typeof emptyTexts;

/** Only the photo post of one's own car writes `brand`. */
export type EditorInputs = Record<PostTextField, string> & { mixedContent: BlockSlots; brand?: string };

export const initialInputData: EditorInputs = { ...emptyTexts, mixedContent: [createTextBlock()] };

/** 0 is "not rated". */
const noItemStars: Record<`${RatedItem}Point`, number> = {
  performancePoint: 0,
  designPoint: 0,
  optionPoint: 0,
  maintenancePoint: 0,
  fuelEfficiencyPoint: 0,
};

const noStars = { starPoint: 0, ...noItemStars, averagePoint: 0 };

export type StarPoints = typeof noStars;
export type StarField = keyof StarPoints;

export type CarColor = { name: string; R: number; G: number; B: number };
export type CarColors = { exterior?: CarColor[]; interior?: CarColor[] };
export type UploadedImage = { id_image: number; image_url: string };

/** For a suspended member it is the body of the server's refusal. */
type WriteError = (LoadError & { error_code?: number | null }) | null;

/** The flags and errors of the six requests while none runs. */
export const idleRequests = {
  isLinkPreviewDataFetching: false,
  linkPreviewErrorData: {} as LoadError,
  isCarColorDataFetching: false,
  carColorErrorData: {} as LoadError,
  isWriteSubmitRequesting: false,
  writeSubmitErrorData: {} as WriteError,
  isContentUpdating: false,
  contentUpdateErrorData: {} as WriteError,
  isContentDeleting: false,
  contentDeleteErrorData: {} as LoadError,
  isImageUploadRequesting: false,
  imageUploadErrorData: {} as LoadError,
};

/** What a reset of the editor puts back. */
export const emptyPost = {
  /** The `COMMUNITY_TOPIC_TYPE` of the post being written, 0 for none. */
  selectedTopicType: 0,
  inputData: initialInputData,
  imageData: {} as EntriesByKey<ImageEntry>,
  linkPreviewerData: {} as EntriesByKey<LinkEntry>,
  starPointData: noStars,
  linkPreviewData: {} as LinkPreview,
  imageUploadData: {} as Partial<UploadedImage>,
  /** It was sent, but nobody knows whether it has arrived. The draft says so too. */
  mayHaveArrived: null as SentMark | null,
};

export const initialState = {
  ...emptyPost,
  /** Tells the draft of this post from any other. */
  draftId: 0,
  /** The board or cafe that the post goes to, 0 for none. A draft takes it along. */
  forumId: 0,
  /** The name of that place, as far as it was known when the draft was saved. */
  forumTitle: '',
  /** A post that exists already is open in the editor. */
  isEditing: false,
  /** Where the insertion point was one cursor event ago: the slot, -1 for none, and the offset in its text. */
  mixedContentCursor: -1,
  mixedContentInputSelectionPos: 0,
  /** Where it is now. */
  mixedContentCursorPrev: -1,
  mixedContentInputSelectionPosPrev: 0,
  isCafeTooltipShow: false,
  communityPoints: 0,
  carColorData: {} as CarColors,
  writeSubmitData: {} as Partial<CreatedPost>,
  contentUpdateData: {} as unknown,
  contentDeleteData: {} as unknown,
  ...idleRequests,
};

export type EditorState = typeof initialState;

/** There is nothing left of what may have arrived. */
export const isEditorEmpty = ({ inputData: { mixedContent, ...texts }, imageData }: EditorState) =>
  Object.keys(imageData).length === 0 &&
  Object.values(texts).every((text) => !text) &&
  mixedContent.every((block) => !block || (block.type === 'text' && !block.content));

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

/** Only posts with a photo of the member's own car have a `brand`. */
export type EditorInputs = Record<PostTextField, string> & { mixedContent: BlockSlots; brand?: string };

export const initialInputData: EditorInputs = { ...emptyTexts, mixedContent: [createTextBlock()] };

/** 0 means "not rated". */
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

/** Why a post was not sent. For a suspended member, the server's reply: its `message` says for how long. */
type WriteError = (LoadError & { error_code?: number | null }) | null;

/** The flags and errors of the editor's six requests while none of them is pending. */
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

/** The fields that return to these values when the editor is reset. */
export const emptyPost = {
  /** A `COMMUNITY_TOPIC_TYPE`, or 0 if no topic is chosen. */
  selectedTopicType: 0,
  inputData: initialInputData,
  imageData: {} as EntriesByKey<ImageEntry>,
  linkPreviewerData: {} as EntriesByKey<LinkEntry>,
  starPointData: noStars,
  linkPreviewData: {} as LinkPreview,
  imageUploadData: {} as Partial<UploadedImage>,
};

export const initialState = {
  ...emptyPost,
  /** The ID of the draft that this post is saved as. */
  draftId: 0,
  /** The board or cafe in which the post will appear, or 0 for none. Drafts store this too. */
  forumId: 0,
  /** True if the editor changes a published post. */
  isEditing: false,
  // The cursor in the post's body: the index of a text block in `mixedContent` (-1 for none), and the offset in its
  // text. Despite their names, the fields with "Prev" hold the current cursor.
  /** The cursor before the latest change. */
  mixedContentCursor: -1,
  mixedContentInputSelectionPos: 0,
  /** The current cursor. */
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

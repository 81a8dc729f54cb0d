import { initialState as noSelections } from '@/cars/selectionListSlice';
import { deepComparison } from '@/core/utils';
import { initialState as emptyEditor } from '@/posts/editorState';
import type { CommunityDraft, DraftCopies } from '@/posts/postingApi';

type Copies = NonNullable<CommunityDraft['extra']>;

/**
 * What a member would miss. The cursor is not part of it, nor what other screens keep among the picker results,
 * nor the colours, which outlive the stock inquiry that loaded them.
 */
function toComparable({ community = {}, selectionList }: Copies) {
  const { imageData, starPointData, linkPreviewerData, linkPreviewData, inputData } = community;
  const mixedContent = inputData?.mixedContent?.map((block) => block && { ...block, cursor: false });
  return {
    imageData,
    starPointData,
    linkPreviewerData,
    linkPreviewData,
    inputData: { ...inputData, mixedContent },
    selectionList: { ...noSelections, ...selectionList, buyType: {}, cityData: {}, brandSearchCityData: {} },
  };
}

/** Whether the editor holds anything but nothing, or but its saved draft. */
export const hasChanges = (current: DraftCopies, draft: CommunityDraft | null) =>
  ![{ community: emptyEditor }, draft?.extra].some(
    (known) => known?.community && deepComparison(toComparable(current), toComparable(known)),
  );

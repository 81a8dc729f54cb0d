import { useState } from 'react';
import { Keyboard } from 'react-native';

import {
  handleCarTagDataCloseAction,
  handleSelectionDataResetAction,
  handleSelectionListStoreResetAction,
  type SelectionListState,
} from '@/cars/selectionListSlice';
import { COMMUNITY_TOPIC_TYPE, COMMUNITY_TOPIC_TYPE_NAME } from '@/core/config/constants';
import { isWeb } from '@/core/config/platformFlags';
import { useAppDispatch, useAppSelector } from '@/core/state/store';
import { getMatchedObjKeyValue, isEmpty } from '@/core/utils';
import * as editor from '@/posts/editorSlice';
import { flushPendingInputs } from '@/posts/inputs/pendingInputs';
import { endOf, keysOf, type InsertPosition } from '@/posts/mixedContent';
import { Toast } from '@/ui/overlays/Toast';

import { usePhotoPicker } from '../photos/usePhotoPicker';
import { checkRoomForCarTag } from '../rules/carTagLimit';
import { isChosen, readPost, toPostInProgress } from '../rules/postInProgress';
import { checkIsFilled } from '../rules/submitRules';

/** The sheets and dialogs of the write screen. One is open at a time. */
export type Overlay =
  | 'car'
  | 'carTag'
  | 'consultingCar'
  | 'carOne'
  | 'carTwo'
  | 'productCategory'
  | 'showroom'
  | 'serviceCenter'
  | 'exteriorColor'
  | 'interiorColor'
  | 'topicChange'
  | 'switchToTags'
  | 'switchToComparison'
  | 'deleteComparison'
  | 'storagePermission';

/**
 * Where a link or a photo goes. In a browser a press on the toolbar takes the focus out of the text, so there it
 * is the place of one cursor event earlier. Some phone browsers leave the focus where it is, unless told.
 */
function readInsertPosition(): InsertPosition {
  if (isWeb) Keyboard.dismiss();
  const post = readPost();
  const [slot, offset] = isWeb
    ? [post.mixedContentCursor, post.mixedContentInputSelectionPos]
    : [post.mixedContentCursorPrev, post.mixedContentInputSelectionPosPrev];
  const slots = post.inputData.mixedContent;
  return slots[slot]?.type === 'text' ? { insertItemPos: slot, insertCursorPos: offset } : endOf(slots);
}

/** What the write screen shows, and what each of its controls does. The post itself is in the store. */
export function useWriteForm() {
  const dispatch = useAppDispatch();
  const community = useAppSelector((state) => state.community);
  const selectionList = useAppSelector((state) => state.selectionList);
  const post = toPostInProgress({ community, selectionList });
  const { selectedTopicType: topic, isEditing, carComparisonData } = post;
  const hasComparison = !isEmpty(carComparisonData.carOne) || !isEmpty(carComparisonData.carTwo);

  const [overlay, setOverlay] = useState<Overlay>();
  const [pendingTopic, setPendingTopic] = useState(0);
  /** Inputs keep their own text. They are mounted anew, under the next number, when the whole post is replaced. */
  const [edition, setEdition] = useState(0);
  /** Undefined until the user or the edited post has decided. */
  const [wantsComparison, setWantsComparison] = useState<boolean>();
  const showsComparisonByTopic = !isEditing && topic === COMMUNITY_TOPIC_TYPE.purchasingQuestion;

  function open(next: Overlay): void {
    // It would come back over the form when the sheet closes.
    Keyboard.dismiss();
    setOverlay(next);
  }

  function renewForm(showsComparison?: boolean): void {
    setEdition((number) => number + 1);
    setWantsComparison(showsComparison);
  }

  function handleTopicClick(name: string): void {
    if (isEditing) {
      Toast.show('수정 상태에서는 토픽을 변경할 수 없습니다.');
      return;
    }
    const next = getMatchedObjKeyValue(COMMUNITY_TOPIC_TYPE_NAME, name);
    if (checkIsFilled(topic, readPost())) {
      setPendingTopic(next);
      open('topicChange');
    } else if (next !== topic) {
      dispatch(editor.handleCommunityTopicChangeAction(next));
      renewForm();
    }
  }

  function confirmTopicChange(): void {
    setOverlay(undefined);
    dispatch(editor.handleCommunityStoreResetAction());
    dispatch(handleSelectionListStoreResetAction());
    dispatch(editor.handleCommunityTopicChangeAction(pendingTopic));
    renewForm();
  }

  /** A post has car tags or a vote, never both. */
  function dropCars(showsComparison: boolean): void {
    setOverlay(undefined);
    setWantsComparison(showsComparison);
    dispatch(handleSelectionListStoreResetAction());
  }

  function handleCarTagClick(): void {
    if (hasComparison) open('switchToTags');
    else if (checkRoomForCarTag(post.carTagData)) {
      open('carTag');
      setWantsComparison(false);
    }
  }

  function handleLinkPreviewerAdd(): void {
    const position = readInsertPosition();
    const links = readPost().linkPreviewerData;
    const key = (keysOf(links).at(-1) ?? -1) + 1;
    dispatch(editor.handleLinkPreviewerSetAction({ ...position, data: { ...links, [key]: {} } }));
  }

  /** A removal takes the empty text after the block along, so that text must really be empty. */
  const remove =
    (action: typeof editor.handleImageDataCloseAction | typeof editor.handleLinkPreviewerCloseAction) =>
    (key: number) => {
      flushPendingInputs();
      dispatch(action(key));
    };

  const pickPhotos = usePhotoPicker({
    topicType: topic,
    handlePermissionPress: () => open('storagePermission'),
  });
  const openColors = (sheet: Overlay) => open(isChosen(post.consultingCarData) ? sheet : 'consultingCar');

  const form = {
    ...post,
    // A restored draft may hold a vote under any topic.
    isCarComparisonShow: wantsComparison ?? (showsComparisonByTopic || (!isEditing && hasComparison)),
    handleTopicClick,
    handleInputValueChange: (change: editor.InputChange) =>
      dispatch(editor.handleInputValueChangeAction(change)),
    handleStarPointChange: (change: editor.StarPointChange) =>
      dispatch(editor.handleStarPointChangeAction(change)),
    handleSelectionDataReset: (name: keyof SelectionListState) =>
      dispatch(handleSelectionDataResetAction(name)),

    handleLinkPreviewerAdd,
    handleLinkPreviewerClose: remove(editor.handleLinkPreviewerCloseAction),
    handleLinkPreviewValueChange: (change: editor.LinkChange) =>
      dispatch(editor.handleLinkPreviewValueChangeAction(change)),
    handleLinkPreviewDataLoad: (parse: editor.LinkParse) =>
      dispatch(editor.handleLinkPreviewDataLoadAction(parse)),
    handleImageGalleryShow: () => pickPhotos(readInsertPosition()),
    handleImageDataClose: remove(editor.handleImageDataCloseAction),

    handleCarClick: () => open('car'),
    handleCarTagClick,
    handleCarTagDataClose: (key: number) => dispatch(handleCarTagDataCloseAction(key)),
    handleCarComparisonClick: () =>
      isChosen(post.carTagData) ? open('switchToComparison') : setWantsComparison(true),
    handleCarComparisonClose: () => (hasComparison ? open('deleteComparison') : setWantsComparison(false)),
    handleCarComparisonOneToggle: () => open('carOne'),
    handleCarComparisonTwoToggle: () => open('carTwo'),
    handleProductCategoryClick: () => open('productCategory'),
    handleShowroomClick: () => open('showroom'),
    handleServiceCenterClick: () => open('serviceCenter'),
    handleConsultingCarClick: () => open('consultingCar'),
    handleExteriorColorPress: () => openColors('exteriorColor'),
    handleInteriorColorPress: () => openColors('interiorColor'),
    handleCarColorDataLoad: (gradeId: number) => dispatch(editor.handleCarColorDataLoadAction(gradeId)),
  };

  return {
    form,
    edition,
    renewForm,
    overlay,
    open,
    close: () => setOverlay(undefined),
    confirmTopicChange,
    dropCars,
  };
}

export type WriteForm = ReturnType<typeof useWriteForm>;
export type FormProps = WriteForm['form'];

import { useEffect, useRef, useState } from 'react';
import { ScrollView, StyleSheet, type ScrollViewInstance } from 'react-native';

import { handleSelectionListStoreResetAction } from '@/cars/selectionListSlice';
import { COMMUNITY_TOPIC_TYPE as TOPIC, COMMUNITY_TOPIC_TYPE_NAME } from '@/core/config/constants';
import { useAppDispatch, useAppSelector } from '@/core/state/store';
import { Colors } from '@/core/theme';
import { getMatchedObjKeyValue } from '@/core/utils';
import {
  handleCommunityStoreResetAction,
  handleCommunityTopicChangeAction,
  handleForumSetAction,
} from '@/posts/editorSlice';
import { FieldRow } from '@/posts/inputs/FieldRow';
import { EventButton } from '@/ui/buttons/EventButton';
import { CenterModal } from '@/ui/modals/CenterModal';
import { Toast } from '@/ui/overlays/Toast';
import { Typography } from '@/ui/text/Typography';

import { useCanPostNotice } from './useCanPostNotice';
import { useSheet } from '../fields/useSheet';
import { readPostInProgress } from '../rules/postInProgress';
import { checkIsFilled } from '../rules/submitRules';
import { TopicChangeConfirm } from '../sheets/confirms';
import { useForumId, useWriteParams } from '../useWriteParams';

/** The names of the topics that the user can choose, in the order of their buttons. */
export const COMMUNITY_TOPIC_LIST = [
  TOPIC.noti,
  TOPIC.freeTopic,
  TOPIC.purchasingQuestion,
  TOPIC.testDriveReview,
  TOPIC.productReview,
  TOPIC.showroomReview,
  TOPIC.serviceCenterReview,
  TOPIC.shortReview,
  TOPIC.ownerReview,
  TOPIC.carIssue,
].map((topic) => COMMUNITY_TOPIC_TYPE_NAME[topic]!);

/** When the bar scrolls to the selected topic, this much space on its left shows the previous topics. */
const VISIBLE_WIDTH_BEFORE_SELECTED = 100;

/** Changes the topic of the post. Each topic has its own form, so the user's input is lost. A dialog asks first. */
function useTopicSelection(onChange: () => void) {
  const dispatch = useAppDispatch();
  const topic = useAppSelector(({ community }) => community.selectedTopicType);
  const { forumId = 0 } = useWriteParams();
  /** The topic that the user has tapped, while the dialog is open. */
  const [pendingTopic, setPendingTopic] = useState(0);
  const dialog = useSheet();

  function changeTopic(newTopic: number): void {
    dispatch(handleCommunityTopicChangeAction(newTopic));
    onChange();
  }

  /** Runs when the user taps a topic. */
  function selectTopic(newTopic: number): void {
    const post = readPostInProgress();
    if (post.isEditing) {
      Toast.show('수정 상태에서는 토픽을 변경할 수 없습니다.');
      return;
    }
    if (newTopic === topic) return;
    const hasInput = checkIsFilled(topic, post);
    if (!hasInput) {
      changeTopic(newTopic);
      return;
    }
    setPendingTopic(newTopic);
    dialog.open();
  }

  /** Runs if the user agrees in the dialog. */
  function discardInputAndChangeTopic(): void {
    dialog.close();
    dispatch(handleCommunityStoreResetAction());
    dispatch(handleSelectionListStoreResetAction());
    // The deleted input may have been a draft for another cafe. The new post is for the cafe from which the user came.
    dispatch(handleForumSetAction(forumId));
    changeTopic(pendingTopic);
  }

  const confirm = (
    <CenterModal {...dialog.modalProps}>
      <TopicChangeConfirm handleLeftPress={dialog.close} handleRightPress={discardInputAndChangeTopic} />
    </CenterModal>
  );
  return { topic, selectTopic, confirm };
}

/** The row of buttons with which the user chooses the topic of the post. */
export function TopicBar({ onChange }: { onChange: () => void }) {
  const canPostNotice = useCanPostNotice(useForumId());
  const isEditing = useAppSelector(({ community }) => community.isEditing);
  const { topic: selectedTopic, selectTopic, confirm } = useTopicSelection(onChange);
  const scrollView = useRef<ScrollViewInstance>(null);
  /** The distance of each button from the left end of the bar, by its topic. */
  const [buttonPositions, setButtonPositions] = useState<Record<number, number>>({});
  const selectedPosition = buttonPositions[selectedTopic];

  // A link or a draft may select a topic whose button is not visible. So scroll to the button.
  useEffect(() => {
    if (selectedPosition !== undefined)
      scrollView.current?.scrollTo({ x: Math.max(0, selectedPosition - VISIBLE_WIDTH_BEFORE_SELECTED) });
  }, [selectedPosition]);

  return (
    <FieldRow title="토픽" style={styles.row}>
      <ScrollView
        ref={scrollView}
        horizontal
        keyboardShouldPersistTaps="handled"
        showsHorizontalScrollIndicator={false}
        contentContainerStyle={styles.chips}
      >
        {COMMUNITY_TOPIC_LIST.map((name) => {
          const topic = getMatchedObjKeyValue(COMMUNITY_TOPIC_TYPE_NAME, name);
          const isSelected = topic === selectedTopic;
          const isEditedTopic = isEditing && isSelected;
          // Only some users may publish notices. Others see this topic only if they edit a notice.
          if (topic === TOPIC.noti && !canPostNotice && !isEditedTopic) return null;
          return (
            <EventButton
              key={topic}
              accessibilityState={{ selected: isSelected }}
              aria-current={isSelected || undefined}
              style={[styles.chip, isSelected && styles.selected]}
              onLayout={({ nativeEvent: { layout } }) =>
                setButtonPositions((positions) => ({ ...positions, [topic]: layout.x }))
              }
              onPress={() => selectTopic(topic)}
            >
              <Typography.L13
                isBold={isSelected}
                color={isSelected ? Colors.primary.red_kavrin : Colors.base.grey900}
              >
                {name}
              </Typography.L13>
            </EventButton>
          );
        })}
      </ScrollView>
      {confirm}
    </FieldRow>
  );
}

const styles = StyleSheet.create({
  row: { height: 56, paddingRight: 0 },
  chips: { alignItems: 'center', gap: 6, paddingRight: 30 },
  chip: {
    height: 32,
    paddingHorizontal: 12,
    justifyContent: 'center',
    borderWidth: 1,
    borderColor: Colors.base.grey300,
    borderRadius: 16,
    backgroundColor: Colors.base.white,
  },
  selected: { borderColor: Colors.primary.red_kavrin },
});

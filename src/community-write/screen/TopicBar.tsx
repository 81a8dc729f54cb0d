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

/**
 * The bar scrolls to the button of the selected topic. It leaves this much space on the left of that button, so that
 * the previous buttons are visible, too.
 */
const VISIBLE_WIDTH_BEFORE_SELECTED = 100;

/**
 * Returns `selectTopic`, which changes the topic of the post. A new topic has another form. So if the user has entered
 * anything, the dialog `confirm` asks first if that may be deleted. `onChange` runs after each change.
 */
function useTopicChange(onChange: () => void) {
  const dispatch = useAppDispatch();
  const topic = useAppSelector(({ community }) => community.selectedTopicType);
  const { forumId = 0 } = useWriteParams();
  /** The topic that the user has tapped. It is only selected when the user agrees in the dialog. */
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
    if (checkIsFilled(topic, post)) {
      setPendingTopic(newTopic);
      dialog.open();
    } else changeTopic(newTopic);
  }

  /** Runs if the user agrees in the dialog. */
  function discardInputAndChangeTopic(): void {
    dialog.close();
    dispatch(handleCommunityStoreResetAction());
    dispatch(handleSelectionListStoreResetAction());
    // The old post may be a draft from another board or cafe. The new post belongs to the one for which the editor was
    // opened.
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

/** The row of buttons with which the user chooses the topic of the post. `onChange` runs after a change. */
export function TopicBar({ onChange }: { onChange: () => void }) {
  const canPostNotice = useCanPostNotice(useForumId());
  const isEditing = useAppSelector(({ community }) => community.isEditing);
  const { topic: selectedTopic, selectTopic, confirm } = useTopicChange(onChange);
  const scrollView = useRef<ScrollViewInstance>(null);
  /** The distance of each button from the left end of the bar, by its topic. */
  const [buttonPositions, setButtonPositions] = useState<Record<number, number>>({});
  const selectedPosition = buttonPositions[selectedTopic];

  // A link, a draft or an edit may select a topic whose button is outside the screen. So scroll to the button.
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
          // Only some users may publish notices. But the topic of an edited post is always visible.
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

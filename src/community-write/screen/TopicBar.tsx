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

/** The chips, by their names. */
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

/** How much of the chips before it stays in view beside the selected one. */
const LEAD = 100;

/** Changes the topic, and asks first where that throws input away. */
function useTopicChange(onChange: () => void) {
  const dispatch = useAppDispatch();
  const topic = useAppSelector(({ community }) => community.selectedTopicType);
  const { forumId = 0 } = useWriteParams();
  const [pending, setPending] = useState(0);
  const confirm = useSheet();

  function turnTo(next: number): void {
    dispatch(handleCommunityTopicChangeAction(next));
    onChange();
  }

  function choose(next: number): void {
    const post = readPostInProgress();
    if (post.isEditing) Toast.show('수정 상태에서는 토픽을 변경할 수 없습니다.');
    else if (next === topic) return;
    else if (checkIsFilled(topic, post)) {
      setPending(next);
      confirm.open();
    } else turnTo(next);
  }

  function discard(): void {
    confirm.close();
    dispatch(handleCommunityStoreResetAction());
    dispatch(handleSelectionListStoreResetAction());
    // A continued draft had brought its own.
    dispatch(handleForumSetAction(forumId));
    turnTo(pending);
  }

  const question = (
    <CenterModal {...confirm.modalProps}>
      <TopicChangeConfirm handleLeftPress={confirm.close} handleRightPress={discard} />
    </CenterModal>
  );
  return { topic, choose, question };
}

export function TopicBar({ onChange }: { onChange: () => void }) {
  const mayPostNotice = useCanPostNotice(useForumId());
  const isEditing = useAppSelector(({ community }) => community.isEditing);
  const { topic: selected, choose, question } = useTopicChange(onChange);
  const strip = useRef<ScrollViewInstance>(null);
  const [places, setPlaces] = useState<Record<number, number>>({});
  const place = places[selected];

  // A link, a draft or an edit may select a chip that lies beyond the screen's edge.
  useEffect(() => {
    if (place !== undefined) strip.current?.scrollTo({ x: Math.max(0, place - LEAD) });
  }, [place]);

  return (
    <FieldRow title="토픽" style={styles.row}>
      <ScrollView
        ref={strip}
        horizontal
        keyboardShouldPersistTaps="handled"
        showsHorizontalScrollIndicator={false}
        contentContainerStyle={styles.chips}
      >
        {COMMUNITY_TOPIC_LIST.map((name) => {
          const topic = getMatchedObjKeyValue(COMMUNITY_TOPIC_TYPE_NAME, name);
          const isSelected = topic === selected;
          // A notice stays one, whoever edits it.
          if (topic === TOPIC.noti && !mayPostNotice && !(isEditing && isSelected)) return null;
          return (
            <EventButton
              key={topic}
              accessibilityState={{ selected: isSelected }}
              aria-current={isSelected || undefined}
              style={[styles.chip, isSelected && styles.selected]}
              onLayout={({ nativeEvent: { layout } }) =>
                setPlaces((known) => ({ ...known, [topic]: layout.x }))
              }
              onPress={() => choose(topic)}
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
      {question}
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

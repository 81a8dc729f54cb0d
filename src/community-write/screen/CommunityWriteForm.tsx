/*
 * Lays out the body of the write screen for the topic that is selected in the store. The topic
 * decides which form, toolbar, badge strip and car section appear, so a new selection in the store
 * renders them again. The form key and the vote come from the caller through `WriteForm`, and the
 * vote is shared by the toolbar and the car section. The form and the space below it are linked by
 * a ref to the last input.
 */
import { useRef, type ComponentType } from 'react';
import { StyleSheet, View } from 'react-native';

import { COMMUNITY_TOPIC_TYPE as TOPIC, type TopicExcept } from '@/core/config/constants';
import { useAppSelector } from '@/core/state/store';
import { Colors } from '@/core/theme';
import { FormBottomSpace, type PostFormProps, type LastInputHandle } from '@/posts/inputs/FormBottomSpace';
import { Icon } from '@/ui/icons/Icon';
import { KeyboardAvoider } from '@/ui/keyboard/KeyboardAvoider';
import { Typography } from '@/ui/text/Typography';

import { TopicBar } from './TopicBar';
import type { WriteForm } from './useWriteForm';
import { hasToolbar, WriteToolbar } from './WriteToolbar';
import { CarTagsAndVote } from '../cars/CarTagsAndVote';
import { ContentsStockForm } from '../forms/ContentsStockForm';
import { CarIssueForm, FreeTopicForm, PurchasingQuestionForm } from '../forms/mixedForms';
import { OwnerReviewForm, TestDriveReviewForm } from '../forms/reviewForms';
import {
  ProductReviewForm,
  ServiceCenterReviewForm,
  ShortReviewForm,
  ShowroomReviewForm,
} from '../forms/scoredForms';
import { isGeneralTopic } from '../rules/requestTopic';

/** The form of each topic. */
const FORMS: Record<number, ComponentType<PostFormProps> | undefined> = {
  [TOPIC.noti]: FreeTopicForm,
  [TOPIC.partner]: FreeTopicForm,
  [TOPIC.freeTopic]: FreeTopicForm,
  [TOPIC.purchasingQuestion]: PurchasingQuestionForm,
  [TOPIC.contentsStock]: ContentsStockForm,
  [TOPIC.testDriveReview]: TestDriveReviewForm,
  [TOPIC.ownerReview]: OwnerReviewForm,
  [TOPIC.productReview]: ProductReviewForm,
  [TOPIC.showroomReview]: ShowroomReviewForm,
  [TOPIC.serviceCenterReview]: ServiceCenterReviewForm,
  [TOPIC.shortReview]: ShortReviewForm,
  [TOPIC.carIssue]: CarIssueForm,
} satisfies Record<TopicExcept<'recall'>, ComponentType<PostFormProps>>;

/** The part of the write screen below the header: the topics, the form of the chosen topic, and the toolbar. */
export function CommunityWriteForm({ formKey, remountForm, vote }: WriteForm) {
  const topic = useAppSelector(({ community }) => community.selectedTopicType);
  // Undefined for a topic without a form. Then the topic bar still appears, so the user can choose
  // another topic.
  const TopicForm = FORMS[topic];
  /** The last text input of the form. It gets the focus when the user taps the empty space below. */
  const lastInputRef = useRef<LastInputHandle>(null);
  // Several topics share `FreeTopicForm`, so React would keep the same instance, with its local
  // state, when the user switches between them. A new `formKey` forces a fresh form. The topic bar
  // and the car section don't have this key, so they are not remounted with the form. The badge
  // strip is outside `KeyboardAvoider` and thus not part of its content.
  return (
    <View style={styles.column}>
      {topic === TOPIC.ownerReview && <OwnerBadgeStrip />}
      <KeyboardAvoider
        bar={hasToolbar(topic) && <WriteToolbar topic={topic} vote={vote} />}
        contentContainerStyle={styles.content}
      >
        <TopicBar onChange={remountForm} />
        {TopicForm && <TopicForm key={formKey} lastInputRef={lastInputRef} />}
        {isGeneralTopic(topic) && <CarTagsAndVote vote={vote} />}
        <FormBottomSpace lastInputRef={lastInputRef} />
      </KeyboardAvoider>
    </View>
  );
}

/** Says that the author of this review will get an owner's badge. */
const OwnerBadgeStrip = () => (
  <View style={styles.strip}>
    <Typography.H12 color={Colors.base.grey600}>작성 시</Typography.H12>
    <OwnerBadgeLabel text="오너 뱃지" />
  </View>
);

/** A text with the icons of the owner's badges before it. */
const OwnerBadgeLabel = ({ text }: { text: string }) => (
  <View style={styles.badges}>
    <Icon name="owner_badge" size={16} />
    <Icon name="owner_badge_real" size={16} />
    <Icon name="owner_badge_hot" size={16} />
    <Typography.H12>{text}</Typography.H12>
  </View>
);

/**
 * `flexGrow` lets the content of a short form fill the free height, but doesn't limit a long one.
 * The strip's height of 34 includes its top border. The gap between the badge icons is smaller
 * than the one in the strip, so that the icons and their label read as one group.
 */
const styles = StyleSheet.create({
  column: { flex: 1 },
  content: { flexGrow: 1, paddingBottom: 10 },
  strip: {
    height: 34,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 6,
    borderTopWidth: 1,
    borderColor: Colors.base.grey250,
    backgroundColor: Colors.base.grey100,
  },
  badges: { flexDirection: 'row', alignItems: 'center', gap: 2 },
});

import type { ComponentType } from 'react';
import { StyleSheet, View } from 'react-native';

import { COMMUNITY_TOPIC_TYPE as TOPIC } from '@/core/config/constants';
import { Colors } from '@/core/theme';
import { Icon } from '@/ui/icons/Icon';
import { KeyboardAvoider } from '@/ui/keyboard/KeyboardAvoider';
import { Typography } from '@/ui/text/Typography';

import { TopicBar } from './TopicBar';
import type { FormProps } from './useWriteForm';
import { hasToolbar, WriteToolbar } from './WriteToolbar';
import { ContentsStockForm } from '../forms/ContentsStockForm';
import { CarIssueForm, FreeTopicForm, PurchasingQuestionForm } from '../forms/mixedForms';
import { OwnerReviewForm, TestDriveReviewForm } from '../forms/reviewForms';
import {
  ProductReviewForm,
  ServiceCenterReviewForm,
  ShortReviewForm,
  ShowroomReviewForm,
} from '../forms/scoredForms';

const FORMS: Record<number, ComponentType<FormProps> | undefined> = {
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
};

export function CommunityWriteForm({ form, edition }: { form: FormProps; edition: number }) {
  const { selectedTopicType, handleTopicClick } = form;
  const TopicForm = FORMS[selectedTopicType];
  return (
    <View style={styles.column}>
      {selectedTopicType === TOPIC.ownerReview && <OwnerBadgeStrip />}
      <KeyboardAvoider
        bar={hasToolbar(selectedTopicType) && <WriteToolbar {...form} />}
        contentContainerStyle={styles.content}
      >
        <TopicBar selectedTopicType={selectedTopicType} handleTopicClick={handleTopicClick} />
        {TopicForm && <TopicForm key={edition} {...form} />}
      </KeyboardAvoider>
    </View>
  );
}

/** Tells what an owner's review earns. */
const OwnerBadgeStrip = () => (
  <View style={styles.strip}>
    <Typography.H12 color={Colors.base.grey600}>작성 시</Typography.H12>
    <OwnerBadgeLabel text="오너 뱃지" />
  </View>
);

const OwnerBadgeLabel = ({ text }: { text: string }) => (
  <View style={styles.badges}>
    <Icon name="owner_badge" size={16} />
    <Icon name="owner_badge_real" size={16} />
    <Icon name="owner_badge_hot" size={16} />
    <Typography.H12>{text}</Typography.H12>
  </View>
);

const styles = StyleSheet.create({
  column: { flex: 1 },
  content: { paddingBottom: 10 },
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

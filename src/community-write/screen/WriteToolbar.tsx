import { StyleSheet, View } from 'react-native';

import { COMMUNITY_TOPIC_TYPE as TOPIC } from '@/core/config/constants';
import { Colors } from '@/core/theme';
import { PhotoIconButton } from '@/posts/inputs/PhotoIconButton';
import { EventButton } from '@/ui/buttons/EventButton';
import { hitSlop20 } from '@/ui/buttons/hitSlop';
import { Icon } from '@/ui/icons/Icon';
import { natural, useIsNarrow } from '@/ui/layout/useIsNarrow';
import { Typography } from '@/ui/text/Typography';

import type { FormProps } from './useWriteForm';
import { Toolbar, ToolbarButton } from '../fields/Toolbar';

/** What stands beside the link and the photo button. */
type Extras = { hasTags?: true; hasComparison?: true; hints?: string[]; isHintNearby?: true };

const EXTRAS: Record<number, Extras | undefined> = {
  [TOPIC.noti]: { hasTags: true },
  [TOPIC.partner]: { hasTags: true },
  [TOPIC.freeTopic]: { hasTags: true, hasComparison: true },
  [TOPIC.purchasingQuestion]: { hasTags: true, hasComparison: true },
  [TOPIC.productReview]: { hints: ['구매 링크', '사진 첨부'] },
  [TOPIC.showroomReview]: { hints: ['전시장 이미지를 첨부해주세요.'], isHintNearby: true },
  [TOPIC.serviceCenterReview]: { hints: ['AS센터 이미지를 첨부해주세요.'], isHintNearby: true },
  [TOPIC.carIssue]: { hints: ['차량 이미지를 첨부해주세요.'], isHintNearby: true },
};

export const hasToolbar = (topic: number) => topic in EXTRAS;

export function WriteToolbar({ selectedTopicType, isEditing, ...form }: FormProps) {
  const extras = EXTRAS[selectedTopicType];
  const isNarrow = useIsNarrow();
  if (!extras) return null;
  return (
    <Toolbar>
      <View style={styles.tools}>
        {/* The two touch margins overlap. This one lies on top and ends halfway. */}
        <View style={styles.link}>
          <EventButton
            accessibilityLabel="링크 첨부"
            hitSlop={{ ...hitSlop20, right: 8 }}
            onPress={() => form.handleLinkPreviewerAdd()}
          >
            <Icon name="link" color={Colors.base.black} />
          </EventButton>
        </View>
        <PhotoIconButton handlePress={form.handleImageGalleryShow} />
      </View>
      <View style={[styles.extras, extras.isHintNearby && styles.nearby, isNarrow && natural]}>
        {extras.hasTags && !isEditing && <ToolbarButton text="차량태그" onPress={form.handleCarTagClick} />}
        {extras.hasComparison && !isEditing && (
          <ToolbarButton text="차량비교" onPress={form.handleCarComparisonClick} />
        )}
        {extras.hints?.map((hint) => (
          <Typography.H12 key={hint} color={Colors.base.grey500}>
            {hint}
          </Typography.H12>
        ))}
      </View>
    </Toolbar>
  );
}

const styles = StyleSheet.create({
  tools: { width: 64, marginRight: 16, flexDirection: 'row', justifyContent: 'space-between' },
  link: { zIndex: 1 },
  extras: { flex: 1, flexDirection: 'row', justifyContent: 'flex-end', gap: 20 },
  nearby: { justifyContent: 'flex-start' },
});

import { StyleSheet, View } from 'react-native';

import { Colors } from '@/core/theme';
import { TopicBadge } from '@/posts/badges/TopicBadge';
import type { CommunityPostSummary } from '@/posts/types';
import { EventButton } from '@/ui/buttons/EventButton';
import { hitSlop10 } from '@/ui/buttons/hitSlop';
import { Icon } from '@/ui/icons/Icon';
import { grown, useIsNarrow, useMaxLines } from '@/ui/layout/useIsNarrow';
import { Typography } from '@/ui/text/Typography';

type Article = Pick<CommunityPostSummary, 'type' | 'id_contents' | 'title' | 'reply_cnt' | 'image_count'>;

type Props = {
  relatedArticleData: readonly Article[];
  /** The text of each row's badge. */
  iconType: string;
  listTitle: string;
  tabType: string;
  handleRelatedArticleClick?: (type: number, contentId: number, iconType: string) => void;
  handleRelatedArticleMoreButtonClick?: (tabType: string, iconType: string) => void;
};

/** A few other posts, under the one that is being read. */
export const RelatedArticleList = ({
  relatedArticleData,
  iconType,
  listTitle,
  tabType,
  handleRelatedArticleClick,
  handleRelatedArticleMoreButtonClick,
}: Props) => (
  <View style={styles.list}>
    <View style={styles.heading}>
      <Typography.H18 role="heading">{listTitle}</Typography.H18>
      <EventButton
        hitSlop={hitSlop10}
        onPress={() => handleRelatedArticleMoreButtonClick?.(tabType, iconType)}
      >
        <Typography.L12 color={Colors.base.grey500}>전체보기</Typography.L12>
      </EventButton>
    </View>
    {relatedArticleData.map(({ type, id_contents, title, reply_cnt, image_count }, index) => (
      <EventButton key={id_contents} onPress={() => handleRelatedArticleClick?.(type, id_contents, iconType)}>
        <RelatedArticleRow
          index={index}
          title={title}
          replyCnt={reply_cnt}
          imageCnt={image_count}
          iconType={iconType}
        />
      </EventButton>
    ))}
  </View>
);

type RowProps = { index: number; title: string; replyCnt?: number; imageCnt?: number; iconType: string };

const RelatedArticleRow = ({ index, title, replyCnt = 0, imageCnt = 0, iconType }: RowProps) => (
  <View style={[styles.row, index > 0 && styles.ruled, useIsNarrow() && grown]}>
    <TopicBadge type="notice" content={iconType} />
    <Typography.P14 numberOfLines={useMaxLines(1)} style={styles.title}>
      {title}
    </Typography.P14>
    {imageCnt > 0 && (
      <View style={styles.pictureMark}>
        <Icon name="ico_image" size={16} accessibilityLabel="사진" />
      </View>
    )}
    {replyCnt > 0 && (
      <Typography.P14 color={Colors.primary.red_kavrin} style={styles.replies}>
        {replyCnt}
      </Typography.P14>
    )}
  </View>
);

const styles = StyleSheet.create({
  list: { paddingTop: 24, paddingHorizontal: 20, paddingBottom: 16 },
  heading: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', marginBottom: 8 },
  row: { flexDirection: 'row', alignItems: 'center', height: 40 },
  ruled: { borderTopWidth: 1, borderTopColor: Colors.base.grey150 },
  // The badge brings 4 of the 6 points.
  title: { flexShrink: 1, marginLeft: 2 },
  pictureMark: { marginLeft: 5 },
  replies: { marginLeft: 13 },
});

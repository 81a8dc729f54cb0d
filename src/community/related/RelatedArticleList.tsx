/*
 * Draws a heading with a button for more posts, and below it one row per post. Until the posts
 * arrive, `LoadingRows` draws `count` rows in the same `row` and `ruled` styles that
 * `RelatedArticleRow` uses. An empty array is not the same as undefined: it leaves the heading
 * without rows and without the loading state. The list keeps no state of its own and passes each
 * press on to the parent's handlers, which may be missing.
 */
import { StyleSheet, View } from 'react-native';

import { Colors } from '@/core/theme';
import { TopicBadge } from '@/posts/badges/TopicBadge';
import type { CommunityPostSummary } from '@/posts/types';
import { EventButton } from '@/ui/buttons/EventButton';
import { hitSlop10 } from '@/ui/buttons/hitSlop';
import { Icon } from '@/ui/icons/Icon';
import { Skeleton } from '@/ui/layout/Placeholders';
import { autoHeight, useIsNarrow, useMaxLines } from '@/ui/layout/useIsNarrow';
import { Typography } from '@/ui/text/Typography';

type Article = Pick<CommunityPostSummary, 'type' | 'id_contents' | 'title' | 'reply_cnt' | 'image_count'>;

type Props = {
  /** Undefined while the posts load. */
  relatedArticleData: readonly Article[] | undefined;
  /** The number of empty rows while the posts load. They keep space, so that the content below doesn't move later. */
  count: number;
  /** The text of each row's badge. */
  iconType: string;
  listTitle: string;
  /**
   * Not shown. The button in the heading passes it back as the first argument of its handler.
   */
  tabType: string;
  handleRelatedArticleClick?: (type: number, contentId: number, iconType: string) => void;
  handleRelatedArticleMoreButtonClick?: (tabType: string, iconType: string) => void;
};

/** A short list of other posts, below the open post. */
export const RelatedArticleList = ({
  relatedArticleData,
  count,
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
    {!relatedArticleData && <LoadingRows count={count} />}
    {relatedArticleData?.map(({ type, id_contents, title, reply_cnt, image_count }, index) => (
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

/**
 * A row is 40 points high including its border, so a `count` of 3 reserves 3 × 40 = 120 points.
 * `accessible` joins the rows into one element, so that a screen reader reads the label once and
 * not for each row.
 */
const LoadingRows = ({ count }: { count: number }) => (
  <View accessible role="progressbar" aria-label="불러오는 중">
    {Array.from({ length: count }, (_, index) => (
      <View key={index} style={[styles.row, index > 0 && styles.ruled]}>
        <Skeleton width={220} height={16} />
      </View>
    ))}
  </View>
);

type RowProps = {
  index: number;
  title?: string | null;
  replyCnt?: number;
  imageCnt?: number;
  iconType: string;
};

/**
 * Both hooks must run on each render, so don't move them to the right side of an `&&`. The
 * comparisons with 0 are needed too: `imageCnt && …` would make the number 0 a child of the
 * `View`, and React Native fails on a number outside a text element.
 */
const RelatedArticleRow = ({ index, title, replyCnt = 0, imageCnt = 0, iconType }: RowProps) => (
  <View style={[styles.row, index > 0 && styles.ruled, useIsNarrow() && autoHeight]}>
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

/**
 * In a style array, later entries win. `autoHeight` therefore comes last in the row, where it can
 * replace the height of 40.
 */
const styles = StyleSheet.create({
  list: { paddingTop: 24, paddingHorizontal: 20, paddingBottom: 16 },
  heading: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', marginBottom: 8 },
  row: { flexDirection: 'row', alignItems: 'center', height: 40 },
  ruled: { borderTopWidth: 1, borderTopColor: Colors.base.grey150 },
  // The space between the badge and the title is 6 points. The badge itself has a margin of 4.
  title: { flexShrink: 1, marginLeft: 2 },
  pictureMark: { marginLeft: 5 },
  replies: { marginLeft: 13 },
});

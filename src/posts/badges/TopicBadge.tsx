import { StyleSheet, View } from 'react-native';

import { ANNOUNCEMENT, AUTH_TYPE, COMMUNITY_TOPIC_TYPE } from '@/core/config/constants';
import { Colors } from '@/core/theme';
import { Icon } from '@/ui/icons/Icon';
import { Typography } from '@/ui/text/Typography';

import { getTagTopicName } from '../postRules';
import type { Rating, YesNo } from '../types';

const LOOKS = {
  notice: { backgroundColor: Colors.primary.red_kavrin, color: Colors.base.white },
  darkGray: { backgroundColor: Colors.base.grey600, color: Colors.base.white },
  gray: { backgroundColor: Colors.base.grey250, color: Colors.base.grey800 },
};

type BadgeProps = { content: string | number | undefined; type: keyof typeof LOOKS; isStar?: boolean };

/** A small coloured label, such as a topic. With `isStar`, it has a star before the text. */
export function TopicBadge({ content, type, isStar }: BadgeProps) {
  const { backgroundColor, color } = LOOKS[type];
  return (
    <View style={[styles.badge, { backgroundColor }]}>
      {isStar && <Icon name="star" size={10} color={Colors.base.grey800} accessibilityLabel="별점" />}
      <Typography.L11 isBold color={color} numberOfLines={1}>
        {content}
      </Typography.L11>
    </View>
  );
}

type RowProps = {
  type: number;
  /** The author's budget. A free post with a budget is shown as a purchasing question. */
  price?: string | number | null;
  isHot?: YesNo | null;
  /** 0 is a valid rating, and is shown. Null means that there is no rating. */
  rating?: Rating | null;
  stuffName?: string | null;
  nickname?: string | null;
  isCarTag?: YesNo | null;
  topicTag?: string | null;
  topicCategory?: string | null;
  auth?: string | null;
  notice?: YesNo | null;
};

/** Undefined if the post is no notice. */
function getNoticeLabel({ nickname, auth, notice }: RowProps): string | undefined {
  if (nickname?.includes(ANNOUNCEMENT)) return '카브린공지';
  return auth === AUTH_TYPE.EXPERT && notice === 'Y' ? 'zerur 공지' : undefined;
}

/** Shows the badges of a post, such as its topic and its rating. A notice only has one badge. */
export function TopicBadgeRow(props: RowProps) {
  const { type, price, isHot, rating = null, stuffName, isCarTag, topicTag, topicCategory } = props;
  const noticeLabel = getNoticeLabel(props);
  if (noticeLabel) {
    return (
      <View style={styles.row}>
        <TopicBadge type="notice" content={noticeLabel} />
      </View>
    );
  }
  return (
    <View style={styles.row}>
      {isHot === 'Y' && <TopicBadge type="notice" content="HOT" />}
      <TopicBadge type="darkGray" content={topicTag || getTagTopicName(type, price)} />
      {!!topicCategory && <TopicBadge type="gray" content={topicCategory} />}
      {type === COMMUNITY_TOPIC_TYPE.freeTopic && isCarTag === 'Y' && (
        <TopicBadge type="gray" content="차량태그" />
      )}
      {type === COMMUNITY_TOPIC_TYPE.purchasingQuestion && <TopicBadge type="gray" content="VS" />}
      {rating !== null && <TopicBadge type="gray" isStar content={rating} />}
      {!!stuffName && <TopicBadge type="gray" content={stuffName} />}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', flexWrap: 'wrap', flexShrink: 1, alignItems: 'center', rowGap: 4 },
  badge: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 2,
    height: 16,
    marginRight: 4,
    paddingHorizontal: 4,
    borderRadius: 2,
  },
});

import { StyleSheet, View } from 'react-native';

import { addComma } from '@/core/format';
import { Colors } from '@/core/theme';
import { isEmpty } from '@/core/utils';
import { Icon } from '@/ui/icons/Icon';
import { useIsNarrow, useMaxLines } from '@/ui/layout/useIsNarrow';
import { PlaceholderImage } from '@/ui/pictures/images';
import { Typography } from '@/ui/text/Typography';

import { UserInfoRow } from '../badges/UserInfoRow';
import type { CommunityPostSummary } from '../types';

// The parts of a post that `PostCard` and `PostListRow` share.

export const HIDDEN_POST = '신고에 의해 숨김 처리된 게시글입니다.';

export const THUMBNAIL = { width: 86, height: 86 };

export type PostItem = Partial<CommunityPostSummary>;

export const PostAuthor = ({ item }: { item: PostItem }) => (
  <UserInfoRow
    auth={item.auth}
    level={item.lv}
    nickname={item.nick_name}
    userBrands={item.user_brand?.map(({ image }) => image)}
  />
);

/** The title of a post, followed by the number of its comments. */
export const PostTitleLine = ({ item }: { item: PostItem }) => (
  <View style={[styles.titleLine, useIsNarrow() && styles.titleLines]}>
    <Typography.L14 numberOfLines={useMaxLines(1)} style={styles.title}>
      {item.title}
    </Typography.L14>
    {!!item.reply_cnt && (
      <Typography.P14 color={Colors.primary.red_kavrin} aria-label={`댓글 ${item.reply_cnt}`}>
        {addComma(item.reply_cnt)}
      </Typography.P14>
    )}
  </View>
);

type ThumbnailProps = { uri: string; count: number; size?: typeof THUMBNAIL };

/** Shows a post's first picture. If the post has more, a label such as "+3" says how many. */
export const PostThumbnail = ({ uri, count, size = THUMBNAIL }: ThumbnailProps) => (
  <View style={[styles.thumbnail, size]}>
    <PlaceholderImage source={{ uri }} resizeMode="cover" thumbnail={size} style={size} />
    {count > 1 && (
      <Typography.L11 color={Colors.base.white} style={styles.more}>{`+${count - 1}`}</Typography.L11>
    )}
  </View>
);

const COUNTER_NAMES = { view: '조회수', like: '좋아요', comment: '댓글' };

type CounterProps = { icon: keyof typeof COUNTER_NAMES; count?: number | null; isSmall?: boolean };

/** Shows nothing if the server has not sent the number. */
export function PostCounter({ icon, count, isSmall }: CounterProps) {
  if (isEmpty(count)) return null;
  const Text = isSmall ? Typography.L10 : Typography.L12;
  return (
    <View style={styles.counter}>
      <Icon
        name={icon}
        size={isSmall ? 13 : 15}
        color={Colors.base.grey600}
        accessibilityLabel={COUNTER_NAMES[icon]}
      />
      <Text color={Colors.base.grey600}>{addComma(count)}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  titleLine: { flexDirection: 'row', alignItems: 'center', gap: 5, height: 24 },
  titleLines: { height: 'auto', paddingVertical: 3 },
  title: { flexShrink: 1 },
  thumbnail: { borderRadius: 4, overflow: 'hidden' },
  more: {
    position: 'absolute',
    top: 0,
    left: 0,
    paddingVertical: 1,
    paddingHorizontal: 5,
    backgroundColor: '#18181880',
  },
  counter: { flexDirection: 'row', alignItems: 'center', gap: 4 },
});

import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';

import { ANNOUNCEMENT } from '@/core/config/constants';
import { Colors } from '@/core/theme';
import { Icon } from '@/ui/icons/Icon';
import { useIsNarrow, wrapped } from '@/ui/layout/useIsNarrow';
import { Typography } from '@/ui/text/Typography';

import type { PostTagSet } from '../types';

const RED = Colors.primary.red_kavrin;

/** `label` is the text of a tag whose value is "Y". */
type TagLook = { background: string; color: string; isBold?: boolean; label?: string };

const PLAIN: TagLook = { background: Colors.base.grey100, color: Colors.base.grey600 };

const LOOKS: Record<string, TagLook | undefined> = {
  topic: PLAIN,
  is_notice: { background: `${RED}10`, color: RED, label: '공지' },
  is_hot: { background: RED, color: Colors.base.white, isBold: true, label: 'HOT' },
  closed: { background: Colors.base.grey300, color: Colors.base.grey800 },
  cafe_owner: { background: '#ef34341a', color: RED },
  car_tag: { ...PLAIN, label: '차량 태그' },
  rating: { ...PLAIN, isBold: true },
} satisfies Record<keyof PostTagSet, TagLook>;

type StyleProps = { styles?: StyleProp<ViewStyle> };

/** Shows the value of a tag, such as a topic. A tag with the value "Y" shows a fixed label instead, such as "HOT". */
export function PostTagChip({
  tagKey,
  value,
  styles: ownStyle,
}: StyleProps & { tagKey: string; value: string | number }) {
  // A notice also has the tag `is_notice`, which says the same as this topic. Show only `is_notice`.
  if (tagKey === 'topic' && value === ANNOUNCEMENT) return null;
  const { background, color, isBold, label } = LOOKS[tagKey] ?? PLAIN;
  const text = value === 'Y' && label ? label : value;
  return (
    <View style={[styles.chip, { backgroundColor: background }, ownStyle]}>
      {tagKey === 'rating' && <Icon name="star" size={10} color={color} accessibilityLabel="별점" />}
      <Typography.L11 isBold={isBold} color={color} style={styles.text}>
        {text}
      </Typography.L11>
    </View>
  );
}

/** Shows the tags of a post in one row. A tag without a value is not shown. */
export const TagList = ({ tagList, styles: ownStyle }: StyleProps & { tagList?: PostTagSet | null }) => (
  <View style={[styles.row, ownStyle, useIsNarrow() && wrapped]}>
    {Object.entries(tagList ?? {}).map(
      ([key, value = null]) => value !== null && <PostTagChip key={key} tagKey={key} value={value} />,
    )}
  </View>
);

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', overflow: 'hidden' },
  chip: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 2,
    marginRight: 3,
    paddingVertical: 1,
    paddingHorizontal: 4,
    borderRadius: 2,
  },
  text: { lineHeight: 15 },
});

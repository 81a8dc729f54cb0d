import type { ReactNode } from 'react';
import { Platform, StyleSheet, View } from 'react-native';

import { Colors } from '@/core/theme';
import { Icon } from '@/ui/icons/Icon';
import { Skeleton } from '@/ui/layout/Placeholders';
import { Typography, TypographyBase } from '@/ui/text/Typography';

type Tags = readonly (string | number | null | undefined)[];

const getTextColor = (isDisabled: boolean) => (isDisabled ? Colors.base.grey400 : Colors.base.black);

/** Shows each tag with a "#" before it. Leaves out empty tags. */
function HashTagText({ tags, isDisabled = false }: { tags: Tags; isDisabled?: boolean }) {
  return (
    <Typography.D12 color={getTextColor(isDisabled)} numberOfLines={1}>
      {tags.map((tag) => (tag ? `#${tag} ` : '')).join('')}
    </Typography.D12>
  );
}

type ItemTextProps = { text: string; tags?: Tags; isDisabled?: boolean };

/** The left side of a row: its name, and hash tags below it. */
export function SelectListItemText({ text, tags, isDisabled = false }: ItemTextProps) {
  return (
    <View style={styles.left}>
      <TypographyBase isBold color={getTextColor(isDisabled)} style={styles.name}>
        {text}
      </TypographyBase>
      {tags && <HashTagText tags={tags} isDisabled={isDisabled} />}
    </View>
  );
}

/** The right side of a row that opens a further list: a text about that list, and an arrow. */
export function ListItemRightText({ text }: { text: string }) {
  return (
    <View style={styles.right}>
      <Typography.L13 color={Colors.base.grey500} style={styles.rightText}>
        {text}
      </Typography.L13>
      <Icon name="arrow_right" size={18} color={Colors.base.grey500} />
    </View>
  );
}

/** The title above a group of rows. */
export function SelectGroupHeader({ children }: { children: ReactNode }) {
  return (
    <View style={styles.group}>
      <Typography.L10 accessibilityRole="header" color={Colors.base.grey700}>
        {children}
      </Typography.L10>
    </View>
  );
}

/** Grey shapes in place of the rows, while they load. */
export const RowsSkeleton = () => (
  <View accessible role="progressbar" aria-label="목록 불러오는 중">
    {[60, 44, 76, 60, 92, 60, 44, 76].map((width, index) => (
      <View key={index} style={styles.skeleton}>
        <Skeleton width={width} height={16} />
        <Skeleton width={56} height={12} />
      </View>
    ))}
  </View>
);

const styles = StyleSheet.create({
  left: { flexShrink: 1, gap: 2 },
  name: { fontSize: 15, lineHeight: 20 },
  right: { flexDirection: 'row', alignItems: 'center', marginLeft: 8 },
  rightText: { top: Platform.OS === 'ios' ? 1 : 0 },
  skeleton: {
    height: 53,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingHorizontal: 16,
    borderBottomWidth: 1,
    borderBottomColor: Colors.base.grey200,
  },
  group: {
    height: 34,
    paddingHorizontal: 16,
    justifyContent: 'center',
    backgroundColor: Colors.base.grey250,
  },
});

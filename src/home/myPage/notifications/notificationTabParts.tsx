import type { ComponentProps, ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { Colors } from '@/core/theme';
import { TagChip } from '@/ui/cards/TagChip';
import { LoadingOrFailure } from '@/ui/layout/LoadingOrFailure';
import { Skeleton, VoidSpace } from '@/ui/layout/Placeholders';
import { ElapsedTime } from '@/ui/text/ElapsedTime';
import { Typography } from '@/ui/text/Typography';

// Components and styles for both lists of notifications: those about the community, and the news.

export type NotificationTabProps = {
  /** The scroll position at which the list begins. When another page of the list opens, the screen scrolls there. */
  stickyHeight: number;
  onScrollToTop: (y: number) => void;
};

type TagAndDateRowProps = { opend: 0 | 1; date: string; children: ReactNode };

/** The first line of a notification: an "N" if it is unread, its tags, and how long ago it was sent. */
export const TagAndDateRow = ({ opend, date, children }: TagAndDateRowProps) => (
  <View style={styles.ends}>
    <View style={styles.tags}>
      {opend === 0 && <TagChip tagName="N" theme="highlightRed" />}
      {children}
    </View>
    <Typography.L11 color={Colors.base.grey600}>
      <ElapsedTime since={date} />
    </Typography.L11>
  </View>
);

const NotificationSkeleton = () => (
  <View accessible role="progressbar" aria-label="알림을 불러오는 중">
    {Array.from({ length: 7 }, (_, row) => (
      <View key={row} style={[rowStyles.inset, rowStyles.line]}>
        <View style={styles.ends}>
          <Skeleton width={20} height={10} />
          <Skeleton width={20} height={10} />
        </View>
        <VoidSpace height={10} />
        <Skeleton width={200} height={20} />
        <VoidSpace height={10} />
        <Skeleton width={250} height={20} />
      </View>
    ))}
  </View>
);

export const NotificationsLoadingOrFailure = ({
  query,
}: Pick<ComponentProps<typeof LoadingOrFailure>, 'query'>) => (
  <LoadingOrFailure
    query={query}
    failureText="알림을 불러오지 못했습니다."
    placeholder={<NotificationSkeleton />}
  />
);

export const rowStyles = StyleSheet.create({
  inset: { paddingHorizontal: 20, paddingVertical: 16 },
  line: { borderBottomWidth: 1, borderBottomColor: Colors.base.grey150 },
});

const styles = StyleSheet.create({
  ends: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  tags: { flex: 1, flexDirection: 'row', flexWrap: 'wrap', rowGap: 4 },
});

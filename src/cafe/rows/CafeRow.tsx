/*
 * Draws one cafe of a list as two neighbouring touch areas: the cafe itself, which passes the item
 * to `onPressItem`, and the join button. Fields of the item decide which parts appear, so the same
 * row serves cafes with and without a description, member count, time of the last article or
 * membership. The name and its tag are a component of their own, which the row uses too. On a
 * narrow screen the button moves below the cafe.
 */
import { memo } from 'react';
import { StyleSheet, View } from 'react-native';

import { Colors } from '@/core/theme';
import { isEmpty } from '@/core/utils';
import type { CafeListItem } from '@/posts/forums';
import { EventButton } from '@/ui/buttons/EventButton';
import { Icon } from '@/ui/icons/Icon';
import { useIsNarrow, useMaxLines, wrapped } from '@/ui/layout/useIsNarrow';
import { ElapsedTime } from '@/ui/text/ElapsedTime';
import { Typography } from '@/ui/text/Typography';

import { CafeAvatar } from './CafeAvatar';
import { CafeJoinButton, type JoinSource } from './CafeJoinButton';
import { CafeStateTag } from './CafeStateTag';
import { FORUM_TYPE } from '../types';

/**
 * Without `onPressItem` a press on the cafe does nothing. The row is memoized with a shallow
 * comparison, so a new `item` object or a new function renders it again, while a changed field
 * inside the same object does not.
 */
type Props = { item: CafeListItem; onPressItem?: (item: CafeListItem) => void; from?: JoinSource };

/** A row of a list of cafes, with a button that joins the cafe. */
export const CafeRow = memo(function CafeRow({ item, onPressItem, from }: Props) {
  // For the type `FORUM_OF_ALL` the description and the member count stay hidden even if the item
  // has them. The time of the last article and the join button don't depend on this: the button
  // needs `is_joined` to be true or false, and is left out when it is undefined.
  const isCafe = item.forum_type !== FORUM_TYPE.FORUM_OF_ALL;
  const isNarrow = useIsNarrow();
  // The same limit applies to the name and the description, so both are cut off alike.
  const maxLines = useMaxLines(1);
  return (
    <View style={[styles.row, isNarrow && wrapped]}>
      <EventButton style={[styles.cafe, isNarrow && styles.wholeLine]} onPress={() => onPressItem?.(item)}>
        <CafeAvatar forumState={item.forum_state} thumbnail={item.thumbnail} />
        <View style={styles.column}>
          <CafeName item={item} maxLines={maxLines} />
          {isCafe && !!item.description && (
            <Typography.L12 color={Colors.base.grey600} numberOfLines={maxLines}>
              {item.description}
            </Typography.L12>
          )}
          <View style={styles.facts}>
            {isCafe && !isEmpty(item.subscribe_count) && (
              <View style={styles.line}>
                <Icon name="people" size={14} color={Colors.base.grey500} accessibilityLabel="멤버" />
                <Typography.L11 color={Colors.base.grey600}>{item.subscribe_count}</Typography.L11>
              </View>
            )}
            {!!item.article_updated_dt && (
              <Typography.L11 color={Colors.primary.red_kavrin}>
                <ElapsedTime since={item.article_updated_dt} />
              </Typography.L11>
            )}
          </View>
        </View>
      </EventButton>
      {typeof item.is_joined === 'boolean' && (
        <CafeJoinButton isJoined={item.is_joined} cafeId={item.id} from={from} />
      )}
    </View>
  );
});

/**
 * Asks for just the three fields that the name and its tag need, so an object without the rest of
 * a list item fits too.
 */
type NameProps = { item: Pick<CafeListItem, 'title' | 'id_user' | 'forum_state'>; maxLines?: number };

/** The name of a cafe. A tag before the name says if the cafe is closed, or if the user owns it. */
export const CafeName = ({ item, maxLines }: NameProps) => (
  <View style={styles.line}>
    <CafeStateTag ownerUserId={item.id_user} forumState={item.forum_state} />
    <Typography.H14 numberOfLines={maxLines} style={styles.name}>
      {item.title}
    </Typography.H14>
  </View>
);

/**
 * `wholeLine` comes after `cafe` in the style list, so its basis of 100% replaces the one from
 * `flex: 1` and leaves no room for the button on that line. `flex-end` then puts the button at the
 * right of the next line. `name` may shrink, so a long title is shortened instead of pushing past
 * the row.
 */
const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'flex-end',
    gap: 12,
    paddingHorizontal: 20,
    backgroundColor: Colors.base.white,
  },
  cafe: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: 12, paddingVertical: 12 },
  wholeLine: { flexBasis: '100%', paddingBottom: 0 },
  column: { flex: 1, gap: 3 },
  line: { flexDirection: 'row', alignItems: 'center', gap: 2 },
  name: { flexShrink: 1 },
  facts: { flexDirection: 'row', alignItems: 'center', gap: 8 },
});

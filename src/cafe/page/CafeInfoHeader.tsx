/*
 * Shows what stands above the posts of a cafe: picture, name, owner, join button, description,
 * counters and the latest notice. It keeps no data of its own; the record and the notice come from
 * the parent, and a press on the notice goes back to it. The type of the cafe decides what is left
 * out: the cafe of type `FORUM_OF_ALL` has no description and no counters, and an influencer's
 * cafe hides the owner's nickname and the score.
 */
import { StyleSheet, View } from 'react-native';

import { Colors } from '@/core/theme';
import { isEmpty } from '@/core/utils';
import { PostTagChip } from '@/posts/badges/TagList';
import { UserInfoRow } from '@/posts/badges/UserInfoRow';
import { FORUM_STATUS } from '@/posts/forums';
import type { PostItem } from '@/posts/lists/postItemParts';
import { getPrice } from '@/posts/postRules';
import { EventButton } from '@/ui/buttons/EventButton';
import { SectionDivider } from '@/ui/layout/SectionDivider';
import { autoHeight, stacked, useIsNarrow, useMaxLines } from '@/ui/layout/useIsNarrow';
import { Typography } from '@/ui/text/Typography';

import { CafeAvatar } from '../rows/CafeAvatar';
import { CafeJoinButton } from '../rows/CafeJoinButton';
import { BOOKMARK_STATUS, FORUM_TYPE, type CafeInfo } from '../types';

type Props = {
  /**
   * Only the id is certain, because the join button needs it. Any other field may be missing.
   */
  item: Partial<CafeInfo> & { id: number };
  /**
   * A missing notice becomes an empty object, so both cases are handled alike: neither the notice
   * nor the divider below it is drawn.
   */
  noticeItem?: PostItem;
  onNavigateToDetail: (post: PostItem) => void;
};

/** The information about a cafe above its posts, such as its picture, its description and the latest notice. */
export function CafeInfoHeader({ item, noticeItem = {}, onNavigateToDetail }: Props) {
  // May be undefined, so each read of it below is optional.
  const owner = item.user_detail;
  const isInfluencer = item.forum_type === FORUM_TYPE.CAR_INFLUENCER_FORUM;
  const isNarrow = useIsNarrow();
  // Applies only to the title of the notice. The row of the notice gives up its fixed height of 48
  // on a narrow screen, so that it can grow with its text.
  const maxLines = useMaxLines(1);
  // Where this is false, the counter gets "-" as its value instead of none. An empty value would
  // remove the counter, and the other two would move. A cafe whose state is missing counts as not
  // closed.
  const hasScore = !isInfluencer && item.forum_state !== FORUM_STATUS.INACTIVE_COMPLETE;
  return (
    <>
      <View style={styles.info}>
        <View style={[styles.top, isNarrow && stacked]}>
          <CafeAvatar size={80} forumState={item.forum_state} thumbnail={item.thumbnail} />
          <View style={styles.heading}>
            <Typography.H20 accessibilityRole="header">{item.title}</Typography.H20>
            <UserInfoRow
              auth={owner?.auth}
              level={owner?.lv}
              nickname={isInfluencer ? '' : owner?.nickname}
              userBrands={owner?.user_brand?.map(({ image }) => image)}
            />
            <CafeJoinButton
              isJoined={item.subscribe_state === BOOKMARK_STATUS.ON}
              cafeId={item.id}
              from="cafe_detail"
              fontColor={Colors.primary.red_kavrin}
              backgroundColor="rgba(239, 51, 51, 0.1)"
            />
          </View>
        </View>
        {item.forum_type !== FORUM_TYPE.FORUM_OF_ALL && (
          <>
            <Typography.P12 color={Colors.base.grey600} style={styles.description}>
              {item.description}
            </Typography.P12>
            <View style={styles.counters}>
              <NumberWithLabel label="멤버" value={item.subscribe_count} />
              <NumberWithLabel label="게시글" value={item.article_count} />
              <NumberWithLabel label="활동점수" value={hasScore ? item.activation_score : '-'} />
            </View>
          </>
        )}
      </View>
      <SectionDivider height={4} />
      {!isEmpty(noticeItem) && (
        <>
          <EventButton
            style={[styles.notice, isNarrow && autoHeight]}
            onPress={() => onNavigateToDetail(noticeItem)}
          >
            <PostTagChip tagKey="is_notice" value="Y" />
            <Typography.L14 numberOfLines={maxLines} style={styles.noticeTitle}>
              {noticeItem.title}
            </Typography.L14>
          </EventButton>
          <SectionDivider height={4} />
        </>
      )}
    </>
  );
}

/** Shows nothing if the server has not sent the number. */
const NumberWithLabel = ({ label, value }: { label: string; value?: number | string | null }) =>
  !isEmpty(value) && (
    <View style={styles.counter}>
      <Typography.H16>{getPrice(value)}</Typography.H16>
      <Typography.L12 color={Colors.base.grey600}>{label}</Typography.L12>
    </View>
  );

/**
 * The counters that are shown share the width equally: three get a third each, two get half. The
 * heading takes what the picture leaves, so a long name wraps instead of pushing past the edge. On
 * a screen of 400 points that is 400 - 40 - 80 - 30 = 250, unless the two are stacked.
 */
const styles = StyleSheet.create({
  info: { padding: 20, paddingTop: 12, backgroundColor: Colors.base.white },
  top: { flexDirection: 'row', alignItems: 'center', gap: 30 },
  heading: { flex: 1, gap: 6 },
  // The height of two lines. On a narrow screen, a long description has three.
  description: { minHeight: 38, marginTop: 22 },
  counters: { flexDirection: 'row', marginTop: 20 },
  counter: { flex: 1, alignItems: 'center', gap: 4 },
  notice: { flexDirection: 'row', alignItems: 'center', gap: 4, height: 48, paddingHorizontal: 20 },
  noticeTitle: { flex: 1 },
});

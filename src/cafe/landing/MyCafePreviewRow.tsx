/*
 * Draws a joined cafe in two layers. The lower layer is a button with the picture and the name,
 * stretched over the whole row; the upper one is a column of post buttons. Only the upper layer
 * takes part in the layout, so the row grows with the number of posts, and fixed margins keep the
 * posts clear of the name and the picture. Without posts, the name is centred beside the picture
 * instead.
 */
import { StyleSheet, View } from 'react-native';

import { navigate } from '@/core/navigation/navigation';
import { CAFE, CAFE_DETAIL, COMMUNITY_DETAIL } from '@/core/navigation/routeNames';
import { Colors } from '@/core/theme';
import { EventButton } from '@/ui/buttons/EventButton';
import { useIsNarrow } from '@/ui/layout/useIsNarrow';
import { ElapsedTime } from '@/ui/text/ElapsedTime';
import { Typography } from '@/ui/text/Typography';

import { createCafeClickEvents } from '../cafeEvents';
import { CafeAvatar } from '../rows/CafeAvatar';
import { CafeName } from '../rows/CafeRow';
import type { JoinedCafePreview } from '../types';

/** A joined cafe with its latest posts. With `hasRule`, there is a line above the row. */
export function MyCafePreviewRow({ item, hasRule }: { item: JoinedCafePreview; hasRule: boolean }) {
  // Matters only for a cafe without posts, whose name may then take three lines on a narrow
  // screen. With posts, the name must stay on one line, because they start at a fixed distance
  // from the top and would cover a second line.
  const isNarrow = useIsNarrow();
  // The whole row is a button that opens the cafe. The buttons of the posts lie over it, because a button can't contain
  // other buttons.
  return (
    <View style={[styles.row, hasRule && styles.rule]}>
      <EventButton
        aria-label={item.title}
        events={createCafeClickEvents('my_cafe_detail_click', '카페 상세 클릭')}
        style={styles.cafe}
        onPress={() => navigate(CAFE, { screen: CAFE_DETAIL, params: { forumId: item.id } })}
      >
        <CafeAvatar forumState={item.forum_state} thumbnail={item.thumbnail} />
        <View style={[styles.name, !item.contents_list?.length && styles.alone]}>
          <CafeName item={item} maxLines={isNarrow && !item.contents_list?.length ? 3 : 1} />
        </View>
      </EventButton>
      <View style={styles.posts}>
        {item.contents_list?.map(({ type, id_contents, title, created }) => (
          <EventButton
            key={id_contents}
            events={createCafeClickEvents('my_cafe_post_click', '카페 게시글 클릭')}
            style={styles.post}
            onPress={() => navigate(COMMUNITY_DETAIL, { type, contentId: id_contents })}
          >
            <Typography.L13 color={Colors.base.grey800} numberOfLines={1} style={styles.title}>
              {title}
            </Typography.L13>
            <Typography.L11 color={Colors.base.grey500}>
              <ElapsedTime since={created} />
            </Typography.L11>
          </EventButton>
        ))}
      </View>
    </View>
  );
}

/**
 * The space above and below the picture. Both layers use it, so a change moves the picture and the
 * posts together.
 */
const INSET = 14;

/**
 * 54 is the room for the picture and 12 the gap beside it, so the posts start at 66, in line with
 * the name. The minimum height is 54 + 28 = 82, the same as a loading placeholder. One post needs
 * 36 + 26 + 10 = 72 and fits into that; two need 98, and the row grows.
 */
const styles = StyleSheet.create({
  row: { minHeight: 54 + 2 * INSET, marginHorizontal: 20 },
  rule: { borderTopWidth: 1, borderTopColor: Colors.base.grey200 },
  cafe: { ...StyleSheet.absoluteFill, flexDirection: 'row', gap: 12, paddingVertical: INSET },
  name: { flex: 1 },
  alone: { justifyContent: 'center' },
  posts: { marginTop: INSET + 22, marginBottom: INSET - 4, marginLeft: 54 + 12 },
  post: { height: 26, flexDirection: 'row', alignItems: 'center', gap: 8 },
  title: { flex: 1 },
});

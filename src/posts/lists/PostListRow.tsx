/*
 * Lays out a post as a pressable row of fixed height, with texts on the left and the first
 * picture, if there is one, on the right. `PostListRow` decides between this content and the
 * notice for a hidden post, and passes its props on to `PostRowTexts`. A hidden post's row keeps
 * its press handler and events.
 */
import { StyleSheet, View } from 'react-native';

import type { EventDescriptor } from '@/core/analytics/eventLog';
import { Colors } from '@/core/theme';
import { isEmpty } from '@/core/utils';
import { stacked, useIsNarrow } from '@/ui/layout/useIsNarrow';
import { ElapsedTime } from '@/ui/text/ElapsedTime';
import { Typography } from '@/ui/text/Typography';

import { GestureEventButton } from './GestureEventButton';
import {
  HIDDEN_POST,
  PostCounter,
  PostThumbnail,
  PostTitleLine,
  PostAuthor,
  THUMBNAIL,
  type PostItem,
} from './postItemParts';
import { TagList } from '../badges/TagList';

/** The height of a row with its padding. */
const POST_ROW_HEIGHT = 122;

type Props = {
  item: PostItem;
  listClickEvents?: EventDescriptor[];
  onPressItem?: () => void;
  isNicknameVisible?: boolean;
  isTagVisible?: boolean;
  /**
   * Just turns off the dimming during a press. `onPressItem` and the events still run.
   */
  isReadOnly?: boolean;
  /**
   * If false, the row has no padding and is as high as the thumbnail, for a parent that brings its
   * own spacing.
   */
  isPadding?: boolean;
};

/** Shows a post as a small row of a list. If other members have reported the post, only says that it is hidden. */
export function PostListRow(props: Props) {
  const { item, listClickEvents, onPressItem, isReadOnly, isPadding = true } = props;
  // `useIsNarrow` is a hook, so it must stay on the left of its `&&` to run in each render.
  // `stacked` comes last so that it wins over the row's own styles. The thumbnail's count comes
  // from `image_count`, not from the length of `image`.
  return (
    <GestureEventButton
      events={listClickEvents}
      activeOpacity={isReadOnly ? 1 : 0.5}
      style={[styles.row, isPadding && styles.padded, useIsNarrow() && stacked]}
      onPress={onPressItem}
    >
      {item.report_delete_yn === 'Y' ? (
        <Typography.P14 color={Colors.base.grey400} style={styles.hidden}>
          {HIDDEN_POST}
        </Typography.P14>
      ) : (
        <>
          <PostRowTexts {...props} />
          {!!item.image?.[0] && <PostThumbnail uri={item.image[0]} count={item.image_count ?? 0} />}
        </>
      )}
    </GestureEventButton>
  );
}

/**
 * The defaults stand here because `PostListRow` hands over its props unchanged, and an omitted
 * flag then counts as true.
 */
const PostRowTexts = ({ item, isNicknameVisible = true, isTagVisible = true }: Props) => (
  <View style={styles.column}>
    {isTagVisible && !isEmpty(item.tag) && <TagList tagList={item.tag} />}
    <PostTitleLine item={item} />
    {isNicknameVisible && <PostAuthor item={item} />}
    <View style={styles.status}>
      <PostCounter isSmall icon="view" count={item.view_cnt} />
      <PostCounter isSmall icon="like" count={item.like_cnt} />
      <Typography.L10 color={Colors.base.grey600}>
        <ElapsedTime since={item.created} />
      </Typography.L10>
    </View>
  </View>
);

/**
 * `padded` must follow `row` in the style array to replace its height. Of its 122, the padding
 * takes 20 above and 16 below, which leaves 86 for the content. `column` spreads its lines over
 * that height.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', columnGap: 10, height: THUMBNAIL.height, backgroundColor: Colors.base.white },
  padded: { height: POST_ROW_HEIGHT, padding: 20, paddingBottom: 16 },
  hidden: { alignSelf: 'center' },
  column: { flex: 1, alignSelf: 'stretch', justifyContent: 'space-between' },
  status: { flexDirection: 'row', alignItems: 'center', gap: 10 },
});

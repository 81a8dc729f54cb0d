/*
 * Draws the header of an opened post and decides which of two menus its menu button opens. The
 * route gives the post's ID, and that ID selects the post and its two comment lists from shared
 * state. The bell and the menu button wait for all of these, while the back button needs only an
 * open post. One local state holds the open menu, and both sheets read it. The header also keeps
 * the alarm flag in the store current, which the bell then reads.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useRouteParams } from '@/core/navigation/useRouteParams';
import { useAppSelector } from '@/core/state/store';
import { getBoardKind } from '@/posts/postFacts';
import { BackButton } from '@/ui/buttons/BackButton';
import { EventButton } from '@/ui/buttons/EventButton';
import { hitSlop20 } from '@/ui/buttons/hitSlop';
import { HeaderStyles } from '@/ui/headers/HeaderStyles';
import { Icon } from '@/ui/icons/Icon';
import { useIsNarrow } from '@/ui/layout/useIsNarrow';
import { Typography } from '@/ui/text/Typography';

import { AlarmBell, useUpdateIsAlarmOn } from './AlarmBell';
import { PostEditSheet } from './PostEditSheet';
import { PostReportSheet } from './PostReportSheet';
import { usePostBackHandler } from '../leavePost';
import { useRequireLogin } from '../useRequireLogin';
import { useListBelowPost, useShownPost, type ShownPost } from '../useShownPost';

/** Taps beside the menu button also count. On the left, this area is smaller, so that it doesn't cover the bell. */
const MENU_HIT_SLOP = { ...hitSlop20, left: 10 };

/** The back button, the name of the board that the post is on, the alarm button and the menu button. */
export function CommunityDetailHeader() {
  const { contentId } = useRouteParams<'CommunityDetail'>();
  const { post, isLoaded, state } = useShownPost(contentId);
  const myUserId = useAppSelector((state) => state.auth.userId);
  // Both lists serve only as a sign that the comments have arrived. An empty array is truthy, so a
  // post without comments still gets its buttons.
  const { list: comments } = useListBelowPost('commentData', contentId);
  const { list: bestComments } = useListBelowPost('bestCommentData', contentId);
  const isNarrow = useIsNarrow();
  // One value for both sheets, so they can't be open together. Undefined means that neither is
  // open.
  const [sheet, setSheet] = useState<'edit' | 'report'>();
  const requireLogin = useRequireLogin();
  // Until the post is there, the board is undefined. Going back works even then, but `logPostTap`
  // logs nothing without a board.
  const goBack = usePostBackHandler(post && getBoardKind(post));
  useUpdateIsAlarmOn();

  function openMenu({ id_user: authorId }: ShownPost): void {
    // Without a login no sheet opens. For a user with ID 7, a post by author 7 opens 'edit' and a
    // post by author 9 opens 'report'.
    if (requireLogin()) setSheet(authorId === myUserId ? 'edit' : 'report');
  }
  const closeSheet = () => setSheet(undefined);

  // This return must stay below all hooks, because React needs the same hooks in each render. The
  // alarm flag is thus kept up to date even while no header is drawn.
  if (state !== 'open') return null;
  return (
    <HeaderStyles.Container isBorderBottom style={styles.header}>
      <BackButton hitSlop={hitSlop20} style={styles.back} onPress={goBack}>
        <Icon name="back" />
        <Typography.P16 isBold numberOfLines={isNarrow ? 2 : 1} style={styles.title}>
          {post?.forum?.title}
        </Typography.P16>
      </BackButton>
      {post && isLoaded && comments && bestComments && (
        <View style={[styles.buttons, isNarrow && styles.closeButtons]}>
          <AlarmBell post={post} />
          <EventButton aria-label="게시글 메뉴" hitSlop={MENU_HIT_SLOP} onPress={() => openMenu(post)}>
            <Icon name="more" />
          </EventButton>
        </View>
      )}
      {post && (
        <>
          <PostEditSheet post={post} isShow={sheet === 'edit'} handleClose={closeSheet} />
          <PostReportSheet
            post={post}
            isShow={sheet === 'report'}
            contentBlindAuthority={myUserId === post.forum?.id_user}
            handleClose={closeSheet}
          />
        </>
      )}
    </HeaderStyles.Container>
  );
}

/**
 * `marginLeft: 'auto'` pushes the buttons to the right edge, and `flexShrink` lets a long title
 * give way to them. `closeButtons` comes second in the style array, so on narrow screens its gap
 * of 10 replaces 20 and its padding of 8 replaces 24.
 */
const styles = StyleSheet.create({
  header: { flexDirection: 'row', justifyContent: 'flex-start', paddingHorizontal: 16 },
  back: { flexDirection: 'row', alignItems: 'center', flexShrink: 1, gap: 8 },
  title: { flexShrink: 1 },
  buttons: { flexDirection: 'row', gap: 20, marginLeft: 'auto', paddingLeft: 24 },
  closeButtons: { gap: 10, paddingLeft: 8 },
});

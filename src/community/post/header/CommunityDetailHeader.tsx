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

import { AlarmBell, useAlarmSync } from './AlarmBell';
import { PostEditSheet } from './PostEditSheet';
import { PostReportSheet } from './PostReportSheet';
import { useBackRoutine } from '../leavePost';
import { useMemberGate } from '../useRequireLogin';
import { useShownList, useShownPost } from '../useShownPost';

/** The more button lies over the bell. With the full margin on this side it would take the bell's taps. */
const MORE_MARGIN = { ...hitSlop20, left: 10 };

export function CommunityDetailHeader() {
  const { contentId } = useRouteParams<'CommunityDetail'>();
  const { post, isLoaded, state } = useShownPost(contentId);
  const myUserId = useAppSelector((state) => state.auth.userId);
  const { list: comments } = useShownList('commentData', contentId);
  const { list: bestComments } = useShownList('bestCommentData', contentId);
  const isNarrow = useIsNarrow();
  const [sheet, setSheet] = useState<'edit' | 'report'>();
  const admit = useMemberGate();
  const goBack = useBackRoutine(post && getBoardKind(post));
  useAlarmSync();

  if (state !== 'open') return null;
  const closeSheet = () => setSheet(undefined);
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
          <EventButton
            aria-label="게시글 메뉴"
            hitSlop={MORE_MARGIN}
            onPress={() => admit() && setSheet(myUserId === post.id_user ? 'edit' : 'report')}
          >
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

const styles = StyleSheet.create({
  header: { flexDirection: 'row', justifyContent: 'flex-start', paddingHorizontal: 16 },
  back: { flexDirection: 'row', alignItems: 'center', flexShrink: 1, gap: 8 },
  title: { flexShrink: 1 },
  buttons: { flexDirection: 'row', gap: 20, marginLeft: 'auto', paddingLeft: 24 },
  closeButtons: { gap: 10, paddingLeft: 8 },
});

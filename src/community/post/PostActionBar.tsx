/*
 * Draws two halves of equal width below a post, one for liking and one for sharing. The like state
 * is looked up by the content id of the route, and the press itself is left to the caller, whereas
 * sharing is handled here. Since `post` is optional, sharing falls back to the route's values
 * while there is no post.
 */
import { StyleSheet, View } from 'react-native';

import { MOBILE_WEB_URL } from '@/core/config/environment';
import { useRouteParams } from '@/core/navigation/useRouteParams';
import { Colors } from '@/core/theme';
import { getBoardKind, isBestShot } from '@/posts/postFacts';
import { EventButton } from '@/ui/buttons/EventButton';
import { Icon } from '@/ui/icons/Icon';
import { onShare } from '@/ui/share/share';
import { Typography } from '@/ui/text/Typography';

import { LikeButtonContent, getLikeButtonLabel } from './LikeButtonContent';
import { getRelatedListLabel, logPostTap } from './postEvents';
import { useShownLike, type ShownPost } from './useShownPost';

type Props = { post?: ShownPost; handleContentLikePress: () => void };

/** The like button and the share button below a post. */
export function PostActionBar({ post, handleContentLikePress }: Props) {
  const { type, contentId, from } = useRouteParams<'CommunityDetail'>();
  const like = useShownLike(contentId);

  // With type 3 and content id 120, the shared path is `/community/3/120?from=share`. The type of
  // the post wins over the one in the route, and a null title becomes undefined.
  function sharePost(): void {
    void onShare({
      contentType: post && isBestShot(post) ? 'bestshot' : 'community',
      url: `${MOBILE_WEB_URL.pro}/community/${post?.type ?? type}/${contentId}?from=share`,
      title: post?.title ?? undefined,
    });
    // The share is not awaited, so this logs the tap, whatever the user then does with the share
    // dialog.
    logPostTap('share', post && getBoardKind(post), getRelatedListLabel(from));
  }

  return (
    <View style={styles.bar}>
      <EventButton
        aria-label={getLikeButtonLabel('게시글', like)}
        style={styles.half}
        onPress={handleContentLikePress}
      >
        <LikeButtonContent {...like} isLarge />
      </EventButton>
      <View style={styles.rule} />
      <EventButton style={styles.half} onPress={sharePost}>
        <Icon name="share" size={20} color={Colors.base.grey600} />
        <Typography.L14 color={Colors.base.grey800}>공유하기</Typography.L14>
      </EventButton>
    </View>
  );
}

const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    borderTopWidth: 1,
    borderTopColor: Colors.base.grey250,
    backgroundColor: Colors.base.white,
  },
  half: { flex: 1, flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 6, height: 44 },
  rule: { width: 1, height: 16, backgroundColor: Colors.base.grey300 },
});

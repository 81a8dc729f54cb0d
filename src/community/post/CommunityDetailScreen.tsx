import { useEffect, useRef, useState, type ReactNode } from 'react';
import { Animated, StyleSheet, View, type ScrollViewInstance } from 'react-native';

import { MY_POINT } from '@/core/navigation/routeNames';
import { useIsScreenFocused } from '@/core/navigation/useIsScreenFocused';
import { useRouteParams, useScreenNavigation } from '@/core/navigation/useRouteParams';
import { useAppDispatch, useAppSelector } from '@/core/state/store';
import { setScrollToTop } from '@/core/utils';
import { postChangeAction } from '@/posts/postChange';
import { BEST_SHOT_TAG, getBoardKind, isBestShot } from '@/posts/postFacts';
import { KeyboardAvoider } from '@/ui/keyboard/KeyboardAvoider';
import { LoadFailure } from '@/ui/layout/LoadFailure';
import { CenterModal } from '@/ui/modals/CenterModal';
import { useFadeIn } from '@/ui/pictures/imageSize';
import { PageMeta } from '@/ui/screens/PageMeta';
import { UnmountDeepInStack } from '@/ui/screens/UnmountDeepInStack';
import { PullToRefresh } from '@/ui/scroll/PullToRefresh';

import { CommunityDetailBody } from './body/CommunityDetailBody';
import { CommunityDetailHeader } from './header/CommunityDetailHeader';
import { useLeavePost } from './leavePost';
import { PostActionBar } from './PostActionBar';
import { PostComments } from './PostComments';
import { DeletedPostDialog, OldModelYearDialog, ReportHiddenPostDialog } from './postDialogs';
import { getFromLabel, sendPostEvent } from './postEvents';
import { usePostActions } from './usePostActions';
import { usePostLoading, useViewEvents } from './usePostLoading';
import { useShownPost, type ShownPost } from './useShownPost';
import { CommentComposer } from '../comments/CommentComposer';
import { CommentSheets } from '../comments/CommentSheets';
import { useCommentActions } from '../comments/useCommentActions';

/** Unless the reader touches the page before. */
const END_FOLLOWED = 10_000;

/** A link or a push may hand the open screen another post, which starts afresh. */
export default function CommunityDetailScreen() {
  const { contentId } = useRouteParams<'CommunityDetail'>();
  return (
    <View key={Number(contentId)} style={styles.fill}>
      <CommunityDetailHeader />
      <Post />
    </View>
  );
}

function Post() {
  const { type, contentId, from } = useRouteParams<'CommunityDetail'>();
  const { post, isLoaded, state } = useShownPost(contentId);
  const isFocused = useIsScreenFocused();
  // `Object.is`, because a damaged link's id is NaN, which equals nothing.
  const isAnswered = useAppSelector(
    ({ communityDetail: detail }) =>
      Object.is(detail.commentedPostId, Number(contentId)) && !detail.isCommunityDetailDataFetching,
  );
  const [reloadCount, setReloadCount] = useState(0);
  const loadAll = usePostLoading(reloadCount);
  useViewEvents(post);

  const scrollView = useRef<ScrollViewInstance>(null);
  const followsEndUntil = useRef(0);
  const actions = usePostActions({ post, isLoaded, onGoBack: () => setReloadCount((count) => count + 1) });
  const comments = useCommentActions({ type, contentId });

  /** The last of many comments may be rendered only on the way to them, which moves the end. */
  function scrollToEnd(): void {
    followsEndUntil.current = Date.now() + END_FOLLOWED;
    scrollView.current?.scrollToEnd({ animated: true });
  }
  const followEnd = () => {
    if (Date.now() < followsEndUntil.current) scrollView.current?.scrollToEnd({ animated: true });
  };

  if (state !== 'open') return <GonePost state={state} />;

  // While its spinner turns, the control takes no pull. So it stops when the load has failed.
  const refresh = <PullToRefresh isRefreshing={isFocused && !post && !isAnswered} onRefresh={loadAll} />;
  const bars = (
    <>
      <PostActionBar post={post} handleContentLikePress={actions.handleContentLikePress} />
      <CommentComposer
        actions={comments}
        forum={post?.forum}
        contentUserId={post?.id_user}
        scrollToEnd={scrollToEnd}
        onSubmit={() => sendPostEvent('commentUpload', post && getBoardKind(post), getFromLabel(from))}
      />
    </>
  );
  return (
    <>
      {post && isFocused && <PostMeta post={post} />}
      <KeyboardAvoider
        ref={scrollView}
        bar={bars}
        refreshControl={refresh}
        onContentSizeChange={followEnd}
        onTouchStart={() => {
          followsEndUntil.current = 0;
        }}
      >
        {!post && isAnswered && <LoadFailure text="게시글을 불러오지 못했습니다." onRetry={loadAll} />}
        {post && (
          <FadeIn>
            <UnmountDeepInStack>
              <CommunityDetailBody post={post} {...actions.bodyHandlers}>
                <PostComments post={post} actions={comments} scrollToTop={() => setScrollToTop(scrollView)} />
              </CommunityDetailBody>
            </UnmountDeepInStack>
          </FadeIn>
        )}
      </KeyboardAvoider>

      <CommentSheets actions={comments} />
      <CenterModal isShow={actions.isOldModelShown} handleClose={actions.closeOldModel}>
        <OldModelYearDialog handleClose={actions.closeOldModel} />
      </CenterModal>
    </>
  );
}

const FadeIn = ({ children }: { children: ReactNode }) => (
  <Animated.View style={{ opacity: useFadeIn(true) }}>{children}</Animated.View>
);

function PostMeta({ post }: { post: ShownPost }) {
  const titled = (topic: string) => `${topic ? `${topic} - ` : ''}${post.title} | 카브린 커뮤니티`;
  return (
    <PageMeta
      title={titled(post.type_name)}
      desc={post.contents || undefined}
      ogTitle={titled(isBestShot(post) ? BEST_SHOT_TAG : post.type_name)}
      ogDesc={post.contents || undefined}
      ogImage={post.images?.[0] || post.car_image || post.tg1_image || undefined}
    />
  );
}

function GonePost({ state }: { state: 'deleted' | 'hidden' }) {
  const navigation = useScreenNavigation<'CommunityDetail'>();
  const { contentId, from } = useRouteParams<'CommunityDetail'>();
  const dispatch = useAppDispatch();
  const isFocused = useIsScreenFocused();
  const leave = useLeavePost();

  // The lists behind still have it.
  useEffect(() => {
    if (state === 'deleted') dispatch(postChangeAction({ deletedId: contentId }));
  }, [dispatch, state, contentId]);

  function close(): void {
    if (state === 'hidden' && from === 'push') navigation.replace(MY_POINT);
    else leave();
  }

  const Dialog = state === 'deleted' ? DeletedPostDialog : ReportHiddenPostDialog;
  return (
    <CenterModal isShow={isFocused} handleClose={close}>
      <Dialog handleClose={close} />
    </CenterModal>
  );
}

const styles = StyleSheet.create({ fill: { flex: 1 } });

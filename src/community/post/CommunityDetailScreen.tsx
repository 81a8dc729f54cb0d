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
import { getRelatedListLabel, logPostTap } from './postEvents';
import { usePostActions } from './usePostActions';
import { usePostLoading, useLogPostView } from './usePostLoading';
import { useShownPost, type ShownPost } from './useShownPost';
import { CommentComposer } from '../comments/CommentComposer';
import { CommentMenu } from '../comments/CommentMenu';
import { useCommentActions } from '../comments/useCommentActions';

/** For how many milliseconds the screen stays scrolled to its end after a new comment. */
const STAY_AT_END_MS = 10_000;

/** The screen of one post. */
export default function CommunityDetailScreen() {
  const { contentId } = useRouteParams<'CommunityDetail'>();
  // If a link or a push notification shows another post on the open screen, the new `key` resets the screen's state.
  return (
    <View key={Number(contentId)} style={styles.fill}>
      <CommunityDetailHeader />
      <PostView />
    </View>
  );
}

/** The post with its comments. If the post was deleted or hidden, a dialog says so instead. */
function PostView() {
  const { type, contentId, from } = useRouteParams<'CommunityDetail'>();
  const { post, isLoaded, state } = useShownPost(contentId);
  const isFocused = useIsScreenFocused();
  // After a broken link, both IDs are NaN. `Object.is` treats them as equal, unlike `===`.
  const hasFinishedLoading = useAppSelector(
    ({ communityDetail: detail }) =>
      Object.is(detail.commentedPostId, Number(contentId)) && !detail.isCommunityDetailDataFetching,
  );
  const [reloadCount, setReloadCount] = useState(0);
  const reloadFromFirstPage = usePostLoading(reloadCount);
  useLogPostView(post);

  const scrollView = useRef<ScrollViewInstance>(null);
  /** The time until which the screen stays scrolled to its end. */
  const staysAtEndUntil = useRef(0);
  const postActions = usePostActions({
    post,
    isLoaded,
    onGoBack: () => setReloadCount((count) => count + 1),
  });
  const commentActions = useCommentActions({ type, contentId });

  /** Shows the user's new comment, which is at the end of the list. */
  function scrollToEnd(): void {
    staysAtEndUntil.current = Date.now() + STAY_AT_END_MS;
    scrollView.current?.scrollToEnd({ animated: true });
  }
  /** Runs when the content gets higher: a long list of comments renders its end with a delay. */
  function stayAtEnd(): void {
    if (Date.now() < staysAtEndUntil.current) scrollView.current?.scrollToEnd({ animated: true });
  }

  if (state !== 'open') return <UnavailablePostDialog state={state} />;

  // The spinner also stops if the load has failed. Otherwise the user could not pull to refresh.
  const isFirstLoad = !post && !hasFinishedLoading;
  const refresh = <PullToRefresh isRefreshing={isFocused && isFirstLoad} onRefresh={reloadFromFirstPage} />;
  const bottomBars = (
    <>
      <PostActionBar post={post} handleContentLikePress={postActions.handleContentLikePress} />
      <CommentComposer
        actions={commentActions}
        forum={post?.forum}
        contentUserId={post?.id_user}
        scrollToEnd={scrollToEnd}
        onSubmit={() => logPostTap('commentUpload', post && getBoardKind(post), getRelatedListLabel(from))}
      />
    </>
  );
  return (
    <>
      {post && isFocused && <PostPageMeta post={post} />}
      <KeyboardAvoider
        ref={scrollView}
        bar={bottomBars}
        refreshControl={refresh}
        onContentSizeChange={stayAtEnd}
        onTouchStart={() => {
          staysAtEndUntil.current = 0; // The user wants to scroll.
        }}
      >
        {!post && hasFinishedLoading && (
          <LoadFailure text="게시글을 불러오지 못했습니다." onRetry={reloadFromFirstPage} />
        )}
        {post && (
          <FadeIn>
            <UnmountDeepInStack>
              <CommunityDetailBody post={post} {...postActions.bodyHandlers}>
                <PostComments
                  post={post}
                  actions={commentActions}
                  scrollToTop={() => setScrollToTop(scrollView)}
                />
              </CommunityDetailBody>
            </UnmountDeepInStack>
          </FadeIn>
        )}
      </KeyboardAvoider>

      <CommentMenu actions={commentActions} />
      <CenterModal isShow={postActions.isOldModelDialogShown} handleClose={postActions.closeOldModelDialog}>
        <OldModelYearDialog handleClose={postActions.closeOldModelDialog} />
      </CenterModal>
    </>
  );
}

const FadeIn = ({ children }: { children: ReactNode }) => (
  <Animated.View style={{ opacity: useFadeIn(true) }}>{children}</Animated.View>
);

/** Sets the page's title and its data for link previews in browsers. */
function PostPageMeta({ post }: { post: ShownPost }) {
  const createTitle = (topic: string) => {
    // Some reviews have no title.
    const heading = [topic, post.title].filter(Boolean).join(' - ');
    return heading ? `${heading} | 카브린 커뮤니티` : '카브린 커뮤니티';
  };
  return (
    <PageMeta
      title={createTitle(post.type_name)}
      desc={post.contents || undefined}
      ogTitle={createTitle(isBestShot(post) ? BEST_SHOT_TAG : post.type_name)}
      ogDesc={post.contents || undefined}
      ogImage={post.images?.[0] || post.car_image || post.tg1_image || undefined}
    />
  );
}

/** Shown in place of a post that was deleted, or that is hidden because members have reported it. */
function UnavailablePostDialog({ state }: { state: 'deleted' | 'hidden' }) {
  const navigation = useScreenNavigation<'CommunityDetail'>();
  const { contentId, from } = useRouteParams<'CommunityDetail'>();
  const dispatch = useAppDispatch();
  const isFocused = useIsScreenFocused();
  const leavePost = useLeavePost();

  // Removes the deleted post from the lists on other screens.
  useEffect(() => {
    if (state === 'deleted') dispatch(postChangeAction({ deletedId: contentId }));
  }, [dispatch, state, contentId]);

  function close(): void {
    // After a push notification about a hidden post, the user's points open instead of the previous screen.
    if (state === 'hidden' && from === 'push') navigation.replace(MY_POINT);
    else leavePost();
  }

  const Dialog = state === 'deleted' ? DeletedPostDialog : ReportHiddenPostDialog;
  return (
    <CenterModal isShow={isFocused} handleClose={close}>
      <Dialog handleClose={close} />
    </CenterModal>
  );
}

const styles = StyleSheet.create({ fill: { flex: 1 } });

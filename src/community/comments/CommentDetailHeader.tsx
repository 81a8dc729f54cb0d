import { navigate } from '@/core/navigation/navigation';
import { COMMUNITY_DETAIL } from '@/core/navigation/routeNames';
import { useRouteParams } from '@/core/navigation/useRouteParams';
import { ScreenHeader } from '@/ui/headers/ScreenHeader';

/** The header of a thread. If the user came from the list of own comments, it has a button that opens the post. */
export function CommentDetailHeader() {
  const params = useRouteParams<'CommentDetail'>();
  const { isFromMyActivity, type, contentId } = params;
  return (
    <ScreenHeader
      title="대댓글 작성"
      isBorderBottom
      rightButtonText={isFromMyActivity ? '본문보기' : ''}
      handleRightClick={() => navigate(COMMUNITY_DETAIL, { type, contentId, from: 'comment_detail' })}
    />
  );
}

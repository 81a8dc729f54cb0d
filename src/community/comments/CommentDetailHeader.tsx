import { useRoute, type RouteProp } from '@react-navigation/native';

import { navigate } from '@/core/navigation/navigation';
import { COMMUNITY_DETAIL } from '@/core/navigation/routeNames';
import { ScreenHeader } from '@/ui/headers/ScreenHeader';

type Route<Params extends object> = RouteProp<{ route: Partial<Params> }, 'route'>;

type CommentDetailParams = { isFromMyActivity: boolean; type: string | number; contentId: string | number };

export function CommentDetailHeader() {
  const { params = {} } = useRoute<Route<CommentDetailParams>>();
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

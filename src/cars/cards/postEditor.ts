import { useRoute } from '@react-navigation/native';

import { COMMUNITY_WRITE } from '@/core/navigation/routeNames';
import { Toast } from '@/ui/overlays/Toast';

/** The cars of a post can be changed only until it is published. */
export const useIsWritingNewPost = (isEditing: boolean) => useRoute().name === COMMUNITY_WRITE && !isEditing;

export const refuseCarChange = () => Toast.show('수정할 수 없습니다.');

import { useRoute } from '@react-navigation/native';

import { COMMUNITY_WRITE } from '@/core/navigation/routeNames';
import { useAppSelector } from '@/core/state/store';
import { Toast } from '@/ui/overlays/Toast';

const useIsInEditor = () => useRoute().name === COMMUNITY_WRITE;

/** The cars of a post can be changed only until it is published. */
export const useIsWritingNewPost = (isEditing: boolean) => useIsInEditor() && !isEditing;

/** A card may also stand above the editor, in another post or a comparison. */
export const useIsEditingPost = () => {
  const isEditing = useAppSelector(({ community }) => community.isEditing);
  return useIsInEditor() && isEditing;
};

export const refuseCarChange = () => Toast.show('수정할 수 없습니다.');

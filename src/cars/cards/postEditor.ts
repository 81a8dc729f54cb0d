import { useRoute } from '@react-navigation/native';

import { COMMUNITY_WRITE } from '@/core/navigation/routeNames';
import { useAppSelector } from '@/core/state/store';
import { Toast } from '@/ui/overlays/Toast';

// The cars of a post can be changed until it is published. The cards of these cars use the following functions.

const useIsInEditor = () => useRoute().name === COMMUNITY_WRITE;

/** True on a card in the editor of a new post, whose cars can be changed. */
export const useIsWritingNewPost = (isEditing: boolean) => useIsInEditor() && !isEditing;

/**
 * True on a card in the editor of a published post. `isEditing` in the store is not enough: it is also true for cards
 * on a screen that was opened from the editor.
 */
export const useIsEditingPost = () => {
  const isEditing = useAppSelector(({ community }) => community.isEditing);
  return useIsInEditor() && isEditing;
};

export const showNotEditableToast = () => Toast.show('수정할 수 없습니다.');

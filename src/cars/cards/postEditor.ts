import { useRoute } from '@react-navigation/native';

import { COMMUNITY_WRITE } from '@/core/navigation/routeNames';
import { useAppSelector } from '@/core/state/store';
import { Toast } from '@/ui/overlays/Toast';

// The post editor shows the cars of a post on cards. The user can change these cars only until the post is published.

const useIsInEditor = () => useRoute().name === COMMUNITY_WRITE;

/** True in the editor of a new post. `isEditing` is true while the user edits a published post. */
export const useIsWritingNewPost = (isEditing: boolean) => useIsInEditor() && !isEditing;

/** True while the user edits a post that is already published. */
export const useIsEditingPublishedPost = () => {
  const isEditing = useAppSelector(({ community }) => community.isEditing);
  // `isEditing` stays true on screens that are opened from the editor. So check the screen, too.
  return useIsInEditor() && isEditing;
};

export const showNotEditableToast = () => Toast.show('수정할 수 없습니다.');

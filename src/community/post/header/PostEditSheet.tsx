/*
 * Connects the edit and delete menu of a post to the editor and to the delete action. The post's
 * type decides, together with its restored flag, which edit mode the menu gets. Deletion is
 * dispatched with the post's ID, and the loading overlay watches the same action and ID, so it
 * reacts to the deletion of this post.
 */
import { deletePostAction } from '@/community-write/postWorkers';
import { COMMUNITY_TOPIC_TYPE } from '@/core/config/constants';
import { openEditor } from '@/core/navigation/openEditor';
import { COMMUNITY_WRITE } from '@/core/navigation/routeNames';
import { useAppDispatch } from '@/core/state/store';
import { useIsRunning } from '@/core/state/takeUnlessRunning';
import { SCREEN_HEADER_HEIGHT } from '@/ui/headers/HeaderStyles';
import { useLoadingOverlay } from '@/ui/overlays/useLoadingOverlay';

import { EditDeleteSheet } from '../EditDeleteSheet';
import { FROM_POST } from '../useRequireLogin';
import type { ShownPost } from '../useShownPost';

function getEditMode({ type, restored_yn }: ShownPost) {
  if (type === COMMUNITY_TOPIC_TYPE.contentsStock) return 'none';
  // Both conditions must hold: a post of another type with `restored_yn` 'Y' still gets 'allowed',
  // and so does a test drive review without it.
  const isRestoredReview = type === COMMUNITY_TOPIC_TYPE.testDriveReview && restored_yn === 'Y';
  return isRestoredReview ? 'restored' : 'allowed';
}

type Props = { post: ShownPost; isShow: boolean; handleClose: () => void };

/** The menu of the user's own post. */
export function PostEditSheet({ post, isShow, handleClose }: Props) {
  const dispatch = useAppDispatch();
  // The overlay leaves the header free, so that the user can still go back.
  useLoadingOverlay(useIsRunning(deletePostAction, post.id_contents), SCREEN_HEADER_HEIGHT);

  return (
    <EditDeleteSheet
      isShow={isShow}
      editMode={getEditMode(post)}
      handleClose={handleClose}
      onEdit={() =>
        openEditor(COMMUNITY_WRITE, { from: FROM_POST, editedType: post.type, editedId: post.id_contents })
      }
      onDelete={() => dispatch(deletePostAction({ type: post.type, id: post.id_contents }))}
    />
  );
}

import { USER_COMMENTS, USER_CONTENTS, USER_LIKES, USER_PROFILE_INFO } from '@/core/api/apiPaths';
import { queryClient } from '@/core/api/query';

/** The member's activity may wait beneath a post or a thread. After a deletion its row would lead nowhere. */
export function refreshOwnActivity(): void {
  for (const path of [USER_CONTENTS, USER_COMMENTS, USER_LIKES, USER_PROFILE_INFO]) {
    void queryClient.invalidateQueries({ queryKey: [path] });
  }
}

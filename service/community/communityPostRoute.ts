import { findPost } from './posts';
import type { PostRecord } from './records';
import { refuse, type Answer, type ServiceRequest } from '../http';
import { createMemberRoute, type Member } from '../members';

export const POST_PATH = 'v7/community/:type/:id';

export const NO_SUCH_POST = refuse(404, '게시글을 찾을 수 없습니다.');

export type PostAction = {
  request: ServiceRequest;
  member: Member;
  post: PostRecord;
  body: Record<string, unknown>;
};

/**
 * Creates the route for something that a signed-in member does with a post, such as a like. `path` begins with
 * `POST_PATH`, which contains the post's id. The route refuses requests for unknown or deleted posts.
 */
export const createCommunityPostRoute = (
  method: string,
  path: string,
  handle: (action: PostAction) => Answer,
) =>
  createMemberRoute('main', method, path, (member, request) => {
    const post = findPost(request, request.params.id);
    if (!post || post.deleted) return NO_SUCH_POST;
    return handle({ request, member, post, body: (request.body ?? {}) as PostAction['body'] });
  });

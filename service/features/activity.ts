/*
 * Serves the "my page" of a member: a profile summary and three paged lists with the member's
 * posts, comments and liked posts. Each list function starts from the readable posts and returns
 * the whole list. The list routes then cut one page out of it, while the profile uses only its
 * length. Because both call the same functions, the profile's counts agree with the totals of the
 * lists, so a new filter belongs in the list function.
 */
import type { fetchMyPageData } from '@/home/myPage/myPageApi';
import type {
  ActivityPage,
  ActivityTotal,
  LikedPost,
  OwnComment,
  OwnPost,
  UserProfileSummary,
} from '@/home/myPage/types';

import { toCommentItem } from '../community/comments';
import { getReadablePosts, type Post } from '../community/posts';
import { communityOf } from '../community/store';
import { getBrandBadges, toShortPost } from '../community/summaries';
import memberData from '../data/members.json';
import { answerWithData, type Feature, type ServiceRequest } from '../http';
import { createMemberRoute, type Member } from '../members';
import { selectPage } from '../paging';
import { thumbnailUrl } from '../pictures/urls';

const PAGE_LENGTH = 30;

const toThumbnail = (url: string) => thumbnailUrl(url, 240);

const toOwnPost = (post: Post): OwnPost => ({
  ...toShortPost(post),
  nick_name: post.author.nickname,
  image: post.imageUrls.map(toThumbnail),
});

const getOwnPosts = (member: Member, request: ServiceRequest) =>
  getReadablePosts(request)
    .filter(({ memberId }) => memberId === member.id)
    .map(toOwnPost);

/** The member's comments, the newest first. Comments on deleted or hidden posts are left out. */
function getOwnComments(member: Member, request: ServiceRequest): OwnComment[] {
  // This map serves two purposes: it drops comments on posts that can't be read, and it gives the
  // post of each remaining comment without a search through all posts.
  const posts = new Map(getReadablePosts(request).map((post) => [post.id, post]));
  // The filter creates a new array, so `reverse` doesn't change the order of the stored comments.
  return communityOf(request)
    .comments.filter((own) => own.memberId === member.id && !own.hiddenByReports && posts.has(own.postId))
    .reverse()
    .map((record) => {
      // The `!` holds because the filter above has kept only comments whose post is in the map.
      const { type, type_name, id_contents, title, price } = toShortPost(posts.get(record.postId)!);
      const { comment, image_url, like_cnt, reply_cnt, created } = toCommentItem(request, record);
      return {
        type,
        type_name,
        id_contents,
        title,
        price,
        id_comment_info: record.id,
        upper_comment_info_id: record.parentId,
        comment,
        image_url: image_url ? toThumbnail(image_url) : '',
        like_cnt,
        reply_cnt,
        created,
      };
    });
}

/**
 * The list follows the order of the posts, not the order in which the member liked them.
 */
const getLikedPosts = (member: Member, request: ServiceRequest) =>
  getReadablePosts(request)
    .filter(({ likedBy }) => likedBy.includes(member.id))
    .map((post): LikedPost => {
      // These are the badges of the post's author, not of the member who liked it. An empty list
      // would leave the "main" server as null, so a text takes its place here.
      const badges = getBrandBadges(request, post.author);
      return {
        ...toOwnPost(post),
        auth: post.author.authority,
        lv: post.author.level,
        user_brand: badges.length > 0 ? badges : '',
      };
    });

function toProfileSummary(member: Member, request: ServiceRequest): UserProfileSummary {
  const badges = getBrandBadges(request, member);
  // Takes the first higher level in the order of the data, so the levels must be stored in
  // ascending order: a member at level 3 then finds level 4. At the highest level nothing is
  // found, and `next_point` falls back to the member's own points.
  const nextLevel = memberData.levels.find(({ level }) => level > member.level);
  return {
    id_user: member.id,
    nick_name: member.nickname,
    lv: member.level,
    point: member.activityPoint,
    next_point: nextLevel?.fromPoint ?? member.activityPoint,
    user_brand: badges,
    badge: { owner_badge: badges.map(({ image, brand }) => ({ image, brand_name: brand })) },
    write_count: getOwnPosts(member, request).length,
    comment_count: getOwnComments(member, request).length,
    like_count: getLikedPosts(member, request).length,
  };
}

/** Creates the route of a list of the member's activity. `totalField` is the field with the length of the whole list. */
const createActivityListRoute = <Item>(
  path: string,
  totalField: ActivityTotal,
  getItems: (member: Member, request: ServiceRequest) => Item[],
) =>
  createMemberRoute('main', 'GET', path, (member, request) => {
    // The whole list is built for each request, and the page is cut from it afterwards. That is
    // why the total can come from the same call.
    const { rows, page } = selectPage(request, getItems(member, request), PAGE_LENGTH);
    return answerWithData<ActivityPage<Item>>({
      infos: rows,
      current_page: page.current,
      [totalField]: page.contents_total,
    });
  });

export const activity: Feature = [
  // Members get only their own profile: the token says whose it is, and the id in the path is ignored.
  createMemberRoute('main', 'GET', 'v7/app/user/info/profile/:id', (member, request) =>
    answerWithData<typeof fetchMyPageData>(toProfileSummary(member, request)),
  ),
  createActivityListRoute('v7.1/user/contents', 'total_article_count', getOwnPosts),
  createActivityListRoute('v7.1/user/comments', 'total_comment_count', getOwnComments),
  createActivityListRoute('v7.1/user/likes', 'total_likes_count', getLikedPosts),
];

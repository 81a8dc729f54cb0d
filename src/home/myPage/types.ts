import type { BrandBadgeItem } from '@/posts/badges/BrandBadge';
import type { Rating, UserBrand, YesNo } from '@/posts/types';

export type UserProfileSummary = {
  id_user: number;
  nick_name: string;
  lv: number;
  /** Points for the member's activity, which determine the level. The points that members can spend are separate. */
  point: number;
  /** The number of points at which the next level begins. */
  next_point: number;
  user_brand?: unknown[] | null;
  badge?: { owner_badge?: BrandBadgeItem[] | null } | null;
  write_count: number;
  comment_count: number;
  like_count: number;
};

export type BuyRequestNotificationCount = { buy_request_notification: number; chat_notification: number };

export type CommunityNotification = {
  id_notification: number;
  /** If this contains "R+", the member gets points for a popular post or comment. The app shows its own text then. */
  title: string;
  subtitle: string;
  created: string;
  tag: string;
  /** The kind of notification, such as "comment" or "levelup". */
  type_name: string;
  /** The topic of the post that the notification is about. */
  type: number;
  id_contents: number;
  opend: 0 | 1;
  point: number;
};

export type CommunityNotificationPage = {
  info: CommunityNotification[];
  total_count: number;
  current_page: number;
  total_page_count: number;
};

export const NOTI_TYPE = Object.freeze({
  RELEATED_ARTICLE: 1,
  CAR_STATE_UPDATED: 2,
  DISCOUNT_UPDATED: 3,
  NEW_CAR_REGISTERED: 4,
  AD: 5,
  NOTICE: 6,
});

export type NewCarNoti = { id_cargrade: number; car_name: string; price: number };

/** The discounts are in won. A `…_change` is the discount of this month minus the discount of last month. */
export type DiscountNoti = {
  id_cargrade: number;
  car_name: string;
  discount_installment_jasa: number | null;
  discount_installment_jasa_change: number | null;
  discount_cash: number | null;
  discount_cash_change: number | null;
};

export type RelatedArticleNoti = { id_contents: number; type: number; title: string };

/** One item in the list of a news notification. Its type depends on the notification's `noti_type`. */
export type NewsDetail = NewCarNoti | DiscountNoti | RelatedArticleNoti;

export type SystemNotification = {
  id_noti: number;
  noti_type: number;
  is_read: 0 | 1;
  created: string;
  noti_info?: {
    item_tag?: string[] | null;
    title: string;
    car_name?: string;
    infos?: NewsDetail[] | null;
    link?: { url?: string } | null;
    id_cargrade?: number;
  } | null;
};

export type SystemNotificationPage = {
  infos: SystemNotification[];
  current_page: number;
  total_count: number;
};

type ActivityItem = {
  type: number;
  type_name: string;
  id_contents: number;
  /** The title of the post. For a comment: the title of the post to which it belongs. */
  title: string;
  price: string | number | null;
  like_cnt: number;
  reply_cnt: number;
  created: string;
};

export type OwnPost = ActivityItem & {
  is_hot: YesNo;
  is_car_tag: YesNo;
  rating: Rating | null;
  stuff_name: string | null;
  nick_name: string;
  view_cnt: number;
  image: string[] | null;
};

export type OwnComment = ActivityItem & {
  id_comment_info: number;
  /** For a reply to another comment: the ID of that comment. Otherwise 0 or null. */
  upper_comment_info_id: number | null;
  comment: string;
  image_url: string;
};

export type LikedPost = OwnPost & { auth: string; lv: number; user_brand: UserBrand[] | '' };

export type ActivityTotal = 'total_article_count' | 'total_comment_count' | 'total_likes_count';

/** One page of the member's posts, comments or liked posts. Each of these lists has its own field for the total. */
export type ActivityPage<Item> = { infos: Item[]; current_page: number } & Partial<
  Record<ActivityTotal, number>
>;

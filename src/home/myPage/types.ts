import type { BrandBadgeItem } from '@/posts/badges/BrandBadge';
import type { Rating, UserBrand, YesNo } from '@/posts/types';

export type UserProfileSummary = {
  id_user: number;
  nick_name: string;
  lv: number;
  /** Activity points. They raise the level, and are not those of the wallet. */
  point: number;
  /** Where the next level begins. */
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
  /** With "R+" in it, it stands for a reward. */
  title: string;
  subtitle: string;
  created: string;
  tag: string;
  /** The notification's kind: "comment", "levelup" … */
  type_name: string;
  /** The post's topic. */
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

/** In won. A change is this month's discount minus last month's. */
export type DiscountNoti = {
  id_cargrade: number;
  car_name: string;
  discount_installment_jasa: number | null;
  discount_installment_jasa_change: number | null;
  discount_cash: number | null;
  discount_cash_change: number | null;
};

export type RelatedArticleNoti = { id_contents: number; type: number; title: string };

/** Which of the three it is follows from the `noti_type`. */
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
  /** The post's, also beside a comment. */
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
  /** The comment that this one answers; 0 or null for none. */
  upper_comment_info_id: number | null;
  comment: string;
  image_url: string;
};

export type LikedPost = OwnPost & { auth: string; lv: number; user_brand: UserBrand[] | '' };

export type ActivityTotal = 'total_article_count' | 'total_comment_count' | 'total_likes_count';

/** Each list has one of the totals. */
export type ActivityPage<Item> = { infos: Item[]; current_page: number } & Partial<
  Record<ActivityTotal, number>
>;

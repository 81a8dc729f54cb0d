import type { MemberRole, CommunityPostSummary, UserBrand } from '@/posts/types';

/** The kind of a cafe. The table of the same name in the app's constants is another one. */
export const FORUM_TYPE = { FORUM_OF_ALL: 1, USER_FORUM: 2, CAR_INFLUENCER_FORUM: 3 } as const;

/** Who may post in a cafe. `HOST` is the owner with the staff. */
export const ENABLE_USER_TYPE = { HOST: 0, ALL: 1 } as const;

/** The form's choice, which becomes the cafe's `enable_user`. */
export const FORUM_PERMISSION_TYPE = { ALL: ENABLE_USER_TYPE.ALL, OWNER: ENABLE_USER_TYPE.HOST } as const;

/** Whether the viewer has joined. */
export const BOOKMARK_STATUS = { ON: 1, OFF: 2 } as const;

export const CAFE_ERROR = { NAME_IN_USE: 409, TOO_MANY_CAFES: 1101 } as const;

export type CafeInfo = {
  id: number;
  title: string;
  description: string;
  /** Empty without a picture. */
  thumbnail: string;
  forum_type: number;
  forum_state: number;
  /** The owner. */
  id_user: number;
  /** The staff. */
  forum_admin_id_users: number[];
  enable_user: number;
  subscribe_state: number;
  subscribe_count: number;
  article_count: number;
  activation_score: number;
  user_detail: { nickname: string; lv: number; auth: MemberRole; user_brand?: UserBrand[] };
  /** When a closure that was asked for takes effect. */
  deactivate_completed_dt?: string | null;
};

export type JoinedCafePreview = Pick<CafeInfo, 'id' | 'title' | 'thumbnail' | 'forum_state' | 'id_user'> & {
  contents_list: Pick<CommunityPostSummary, 'type' | 'id_contents' | 'title' | 'created'>[];
};

/** `total_count` counts all joined cafes, also where `data` has only the first few. */
export type JoinedCafes<Item> = { data: Item[]; total_count?: number };

export type CafeCreateForm = {
  title: string;
  /** The name that the server has found free. Empty again as soon as the name is edited. */
  confirmedTitle: string;
  description: string;
  /** Of the picked picture. It is there from the pick on, its ID only after the upload. */
  imagePath: string;
  /** 0 for none. */
  uploadedImageId: number;
  permission: number;
};

export type CafeChange = { title?: string; description?: string; id_image?: number };
export type NewCafe = CafeChange & { title: string; description: string; enable_user: number };

/** A name may change once in three months. */
export type TitleUpdatable = { updatable: boolean; updatable_date: string };

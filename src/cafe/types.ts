import type { ServerFlag } from '@/core/api/isYes';
import type { MemberRole, CommunityPostSummary, UserBrand } from '@/posts/types';

/** The server's numbers for the kinds of cafes. Not to be confused with `FORUM_TYPE` in `core/config/constants`. */
export const FORUM_TYPE = { FORUM_OF_ALL: 1, USER_FORUM: 2, CAR_INFLUENCER_FORUM: 3 } as const;

/** Who may post in a cafe. `HOST` means the owner and the staff. */
export const ENABLE_USER_TYPE = { HOST: 0, ALL: 1 } as const;

/** Who may post in a new cafe. The user chooses this in the form, and the request contains it as `enable_user`. */
export const FORUM_PERMISSION_TYPE = { ALL: ENABLE_USER_TYPE.ALL, OWNER: ENABLE_USER_TYPE.HOST } as const;

/** The values of `subscribe_state`: `ON` if the user has joined the cafe. */
export const BOOKMARK_STATUS = { ON: 1, OFF: 2 } as const;

export const CAFE_ERROR = { NAME_IN_USE: 409, TOO_MANY_CAFES: 1101 } as const;

export type CafeInfo = {
  id: number;
  title: string;
  description: string;
  /** The address of the cafe's picture, or an empty text. */
  thumbnail: string;
  forum_type: number;
  forum_state: number;
  /** The user ID of the owner. */
  id_user: number;
  /** The user IDs of the staff. */
  forum_admin_id_users: number[];
  enable_user: number;
  subscribe_state: number;
  subscribe_count: number;
  article_count: number;
  activation_score: number;
  user_detail: { nickname: string; lv: number; auth: MemberRole; user_brand?: UserBrand[] };
  /** When the cafe will be closed, if the owner has requested that. */
  deactivate_completed_dt?: string | null;
};

export type JoinedCafePreview = Pick<CafeInfo, 'id' | 'title' | 'thumbnail' | 'forum_state' | 'id_user'> & {
  contents_list: Pick<CommunityPostSummary, 'type' | 'id_contents' | 'title' | 'created'>[];
};

/** `total_count` is the number of all joined cafes, even if `data` contains only the first of them. */
export type JoinedCafes<Item> = { data: Item[]; total_count?: number };

export type CafeCreateForm = {
  title: string;
  /** The name, if the server has confirmed that no other cafe uses it. Otherwise empty. */
  confirmedTitle: string;
  description: string;
  /** The picture's file on the device. It is set as soon as the user has picked a picture. */
  imagePath: string;
  /** The server's ID of the picture. 0 until the picture is uploaded. */
  uploadedImageId: number;
  permission: number;
};

export type CafeChange = { title?: string; description?: string; id_image?: number };
export type NewCafe = CafeChange & { title: string; description: string; enable_user: number };

/** A cafe can be renamed once in three months. `updatable_date` is the next day on which that is possible. */
export type TitleUpdatable = { updatable: ServerFlag; updatable_date: string };

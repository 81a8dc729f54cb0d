import type { LinkPreview } from './mixedContent';

type ReviewItem = { rating: number; review_detail: string };

/** The request body of a new post or an update. Its fields depend on the topic. */
export type CommunityWritePayload = {
  id_forum?: number;
  title?: string;
  contents?: string;
  /** The texts, photos and links of the post in their order, as JSON text. */
  extra?: string;
  notice?: 'Y';
  tag?: string[];
  images?: (number | null)[];
  links?: LinkPreview[];
  id_cargrades?: number[];
  id_carmodel_years?: number[];
  /** The IDs of the two cars in a vote. They are strings if they come from a link. */
  target1?: number | string;
  target2?: number | string;
  id_cargrade?: number;
  price?: string;
  score?: number;
  pros?: string;
  cons?: string;
  exterior_color?: string;
  interior_color?: string;
  id_carstuff_category?: number;
  stuff_name?: string;
  id_carbrand_show_room?: number;
  id_carbrand_as_center?: number;
  pre_drive_review_details?: (ReviewItem & { review_type: number })[];
  review_items?: (ReviewItem & { id_review_item: number })[];
};

export type PostAddress = { type: number | string; id: number | string };
export type NewPostRequest = { type: number; body: CommunityWritePayload };
export type PostUpdate = NewPostRequest & { id: number };

/** The server's answer to a new post. */
export type CreatedPost = { type: number; id_contents: number };

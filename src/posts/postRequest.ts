import type { LinkPreview } from './mixedContent';

type ReviewItem = { rating: number; review_detail: string };

/** The body of a new post and of an update. The topic decides which fields it has. */
export type CommunityWritePayload = {
  id_forum?: number;
  title?: string;
  contents?: string;
  /** The blocks of the body, as JSON text. */
  extra?: string;
  notice?: 'Y';
  tag?: string[];
  images?: (number | null)[];
  links?: LinkPreview[];
  id_cargrades?: number[];
  id_carmodel_years?: number[];
  /** The grades of a two-car vote. Those of a comparison that a link has opened are texts. */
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

/** What the server calls a post that it has taken. */
export type CreatedPost = { type: number; id_contents: number };

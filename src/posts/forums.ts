/** The two boards that are no cafes. */
export const FORUM_ID = { FORUM_OF_ALL: 1, PARTNER: 2 } as const;

export const FORUM_STATUS = {
  ACTIVE: 1,
  CLOSED: 2,
  /** The owner has asked to close the cafe, and may still take that back. */
  INACTIVE_REPORTED: 3,
  /** Closed for good: nobody posts or comments. */
  INACTIVE_COMPLETE: 4,
  BLIND: 5,
} as const;

/** One cafe of a list. */
export type CafeListItem = {
  id: number;
  title: string;
  thumbnail: string;
  description: string | null;
  subscribe_count: number;
  forum_type: number;
  /** A `FORUM_STATUS`. */
  forum_state: number;
  /** The owner. */
  id_user: number;
  /** When the latest post was written. */
  article_updated_dt?: string;
  /** Without it a row offers no join button. */
  is_joined?: boolean;
};

import type { ServerFlag } from '@/core/api/isYes';

/** The IDs of the two boards that belong to the service. All other forums are cafes of members. */
export const FORUM_ID = { FORUM_OF_ALL: 1, PARTNER: 2 } as const;

export const FORUM_STATUS = {
  ACTIVE: 1,
  CLOSED: 2,
  /** The owner has asked to close the cafe, and can still withdraw the request. */
  INACTIVE_REPORTED: 3,
  /** Closed for ever. Nobody can post or comment any more. */
  INACTIVE_COMPLETE: 4,
  BLIND: 5,
} as const;

/** A cafe as lists show it. */
export type CafeListItem = {
  id: number;
  title: string;
  thumbnail: string;
  description: string | null;
  subscribe_count: number;
  forum_type: number;
  /** A `FORUM_STATUS`. */
  forum_state: number;
  /** The owner's user ID. */
  id_user: number;
  /** The time of the latest post. */
  article_updated_dt?: string;
  /** If this is no boolean, the list shows no join button for the cafe. */
  is_joined?: ServerFlag;
};

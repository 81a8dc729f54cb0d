/** What the community's search screen searches: all posts, the posts of one cafe, or the cafes. */
export const SEARCH_MODE = { COMMUNITY_CONTENT_LIST: 0, CAFE_CONTENT_LIST: 1, CAFE_LIST: 2 } as const;

export type SearchMode = (typeof SEARCH_MODE)[keyof typeof SEARCH_MODE];

/** The tabs of the screen with popular cars by body style. Requests contain `params`, which is the style in Korean. */
export const BODY_TYPE_VIEW_MORE_PARAMS = {
  sedan: { key: 'sedan', params: '세단', index: 0 },
  suv: { key: 'suv', params: 'SUV', index: 1 },
  miniVan: { key: 'miniVan', params: '미니밴', index: 2 },
  coupe: { key: 'coupe', params: '쿠페', index: 3 },
  convertible: { key: 'convertible', params: '컨버터블', index: 4 },
  wagon: { key: 'wagon', params: '왜건', index: 5 },
  hatchback: { key: 'hatchback', params: '해치백', index: 6 },
} as const;

export type BodyTypeKey = keyof typeof BODY_TYPE_VIEW_MORE_PARAMS;
export type BodyType = (typeof BODY_TYPE_VIEW_MORE_PARAMS)[BodyTypeKey];

export const BODY_TYPE_VIEW_MORE_ROUTES = Object.values(BODY_TYPE_VIEW_MORE_PARAMS).map(
  ({ key, params }) => ({ key, title: params }),
);

/** Returns the body style with the key `type`, or the first one. A link may contain an unknown key. */
export const findBodyTypeOrFirst = (type?: string): BodyType =>
  Object.values(BODY_TYPE_VIEW_MORE_PARAMS).find(({ key }) => key === type) ??
  BODY_TYPE_VIEW_MORE_PARAMS.sedan;

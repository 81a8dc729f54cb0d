/** The tabs of the body-type screen. The server knows a style by its title. */
export const BODY_TYPE_VIEW_MORE_ROUTES = [
  { key: 'sedan', title: '세단' },
  { key: 'suv', title: 'SUV' },
  { key: 'miniVan', title: '미니밴' },
  { key: 'coupe', title: '쿠페' },
  { key: 'convertible', title: '컨버터블' },
  { key: 'wagon', title: '왜건' },
  { key: 'hatchback', title: '해치백' },
] as const;

export type BodyType = (typeof BODY_TYPE_VIEW_MORE_ROUTES)[number];
export type BodyTypeKey = BodyType['key'];

/** A link may name any type, or none: those get the first tab. */
export const bodyTypeOf = (type?: string): BodyType =>
  BODY_TYPE_VIEW_MORE_ROUTES.find(({ key }) => key === type) ?? BODY_TYPE_VIEW_MORE_ROUTES[0];

const HOME_TYPES: BodyTypeKey[] = ['sedan', 'suv', 'hatchback', 'convertible'];

export const BODY_TYPE_PRE_VIEW_ROUTES = HOME_TYPES.map(bodyTypeOf);

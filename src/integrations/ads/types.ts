export type PlacementKey =
  | 'EntryPopup'
  | 'carRecommendTopBanner'
  | 'carRecommendMiddleBanner'
  | 'carRecommendBottomBanner'
  | 'communityListTop'
  | 'cafeListTop'
  | 'brandDetail';

export type AdsMeasureRequest = {
  key: PlacementKey;
  deviceType: string;
  locationPage?: string | null;
  locationTag1?: string | null;
  locationTag2?: string | null;
  idCarBrand?: string | number | null;
  option?: string | null;
  version: string;
  scode: string;
};

/** What the main server says of a placement. Only the first one of its list counts. */
export type AdMeasure = { code: string; size: string; count: number };

/** Where a tap leads: a post, an address outside the app, or a page. */
export type BannerLink = string;

/** A banner as the ad network returns it. */
export type AdItem = { title: string; link: BannerLink; shape_info: string; inform: string };

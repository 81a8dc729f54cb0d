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
  /** The advertising ID of the device. */
  scode: string;
};

/** Describes the ads of a placement. The main server returns a list, of which the app uses only the first element. */
export type AdMeasure = { code: string; size: string; count: number };

/** What a tap on an ad opens. `navigateToBanner` explains the possible forms. */
export type BannerLink = string;

/**
 * An ad as the ad network returns it. `shape_info` is the address of the ad's image. The app requests the address
 * `inform` to report that the ad is shown.
 */
export type AdItem = { title: string; link: BannerLink; shape_info: string; inform: string };

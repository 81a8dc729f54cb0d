/**
 * The levels of the overlays above the screens, the lowest first. In the same level, a new overlay covers the older
 * ones: a sheet that opens after a toast covers the toast.
 */
const LEVELS = [['sheet', 'toast'], ['dialog'], ['inAppMessage'], ['loading'], ['offlineBanner']] as const;

export type OverlayName = (typeof LEVELS)[number][number];

export const getOverlayLevel = (layer: OverlayName) =>
  LEVELS.findIndex((level) => (level as readonly OverlayName[]).includes(layer));

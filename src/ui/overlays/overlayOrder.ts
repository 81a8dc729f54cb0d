/**
 * What lies above the screens, lowest first. In one row the newest is on top, so a sheet that opens after a notice
 * covers it.
 */
const ORDER = [['sheet', 'toast'], ['dialog'], ['inAppMessage'], ['loading'], ['offlineBanner']] as const;

export type OverlayName = (typeof ORDER)[number][number];

export const getOverlayLevel = (layer: OverlayName) =>
  ORDER.findIndex((row) => (row as readonly OverlayName[]).includes(layer));

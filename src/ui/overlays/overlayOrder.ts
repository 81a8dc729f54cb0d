/** What lies above the screens, lowest first. */
const ORDER = ['toast', 'dialog', 'formSheet', 'inAppMessage', 'loading', 'offlineBanner'] as const;

export type OverlayName = (typeof ORDER)[number];

export const getOverlayLevel = (layer: OverlayName) => ORDER.indexOf(layer) + 1;

/** The tabs of the screen of interest cars, as its route parameter `tabIndex` names them. */
export const BOOKMARK_INDEX = 0;
export const RECENTLY_VIEWED_INDEX = 1;

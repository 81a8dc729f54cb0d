/** The tabs of `InterestedCarScreen`. These are the values of its route parameter `tabIndex`. */
export const BOOKMARK_INDEX = 0;
export const RECENTLY_VIEWED_INDEX = 1;

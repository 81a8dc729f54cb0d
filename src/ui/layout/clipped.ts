import { isWeb } from '@/core/config/platformFlags';

/**
 * The style for a view that hides what lies outside its edges, such as the next page of a pager. In a browser, `hidden`
 * is not enough: the view would still scroll to a hidden button that gets the focus.
 */
export const clipOverflow = { overflow: (isWeb ? 'clip' : 'hidden') as 'hidden' };

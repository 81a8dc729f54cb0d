import { isWeb } from '@/core/config/platformFlags';

/**
 * The style for a view that hides what lies outside its edges, such as the next page of a pager. With `hidden`, a
 * browser would scroll the view as soon as a button outside its edges gets the focus, and the content would stay
 * displaced.
 */
export const clipOverflow = { overflow: (isWeb ? 'clip' : 'hidden') as 'hidden' };

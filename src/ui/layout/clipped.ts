import { isWeb } from '@/core/config/platformFlags';

/**
 * For a frame with something beyond its edges: a neighbouring page, or a button that waits below. To reach a
 * button, a browser scrolls a frame whose overflow is merely hidden, and leaves its contents displaced.
 */
export const clipped = { overflow: (isWeb ? 'clip' : 'hidden') as 'hidden' };

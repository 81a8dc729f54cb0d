import type { ReactNode } from 'react';

import { useIsScreenFocused } from '@/core/navigation/useIsScreenFocused';

/**
 * Marks the main content of the page, to which screen readers can jump. Covered screens stay mounted, and a page may
 * have only one main content, so only the focused screen gets the role.
 */
export const MainLandmark = ({ children }: { children: ReactNode }) => (
  // With this role, a `View` would render another HTML element than without it. So React would mount the whole screen
  // again whenever the screen gets or loses the focus. A `<div>` stays the same element.
  <div role={useIsScreenFocused() ? 'main' : undefined} style={FILL}>
    {children}
  </div>
);

const FILL = { flex: 1, display: 'flex', flexDirection: 'column', minWidth: 0, minHeight: 0 } as const;

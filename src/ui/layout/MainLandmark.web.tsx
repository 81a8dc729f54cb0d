import type { ReactNode } from 'react';

import { useIsScreenFocused } from '@/core/navigation/useIsScreenFocused';

/**
 * Marks the focused screen as the main content of the page, to which screen readers can jump. The covered screens are
 * still in the page, but only one element may have this role.
 */
export const MainLandmark = ({ children }: { children: ReactNode }) => (
  // This is no `View`, because a `View` renders another HTML element when it gets the role. React would then mount the
  // whole screen again.
  <div role={useIsScreenFocused() ? 'main' : undefined} style={FILL}>
    {children}
  </div>
);

const FILL = { flex: 1, display: 'flex', flexDirection: 'column', minWidth: 0, minHeight: 0 } as const;

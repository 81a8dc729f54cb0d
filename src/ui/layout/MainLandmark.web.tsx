import type { ReactNode } from 'react';

import { useIsScreenFocused } from '@/core/navigation/useIsScreenFocused';

/** Where screen readers find what a page is about. Covered screens stay in the page, so only the one in front has it. */
export const MainLandmark = ({ children }: { children: ReactNode }) => (
  // Not a `View`: with another role it is another element, and the screen in it would start afresh.
  <div role={useIsScreenFocused() ? 'main' : undefined} style={FILL}>
    {children}
  </div>
);

const FILL = { flex: 1, display: 'flex', flexDirection: 'column', minWidth: 0, minHeight: 0 } as const;

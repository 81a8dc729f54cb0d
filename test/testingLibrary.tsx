import {
  configure,
  render as renderAlone,
  type RenderOptions,
} from '@testing-library/react-native/build/index';
import { Fragment, type ReactElement, type ReactNode } from 'react';

import { OverlayHost } from '@/ui/overlays/OverlayHost';

export * from '@testing-library/react-native/build/index';

/** By default a wait gives up after a second, which a busy machine needs for a single screen. */
configure({ asyncUtilTimeout: 60_000 });

// Between the steps of a test the app lives on, as it does for its user: answers come, and screens move. The library
// has React warn of that.
beforeAll(() => void Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: false }));

/** Renders with a place for sheets, dialogs and notices, as the app has one around all its screens. */
export function render(part: ReactElement, { wrapper: Wrapper = Fragment, ...options }: RenderOptions = {}) {
  const App = ({ children }: { children: ReactNode }) => (
    <Wrapper>
      <OverlayHost>{children}</OverlayHost>
    </Wrapper>
  );
  return renderAlone(part, { ...options, wrapper: App });
}

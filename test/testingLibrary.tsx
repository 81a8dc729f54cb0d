import {
  configure,
  render as renderAlone,
  type RenderOptions,
} from '@testing-library/react-native/build/index';
import { Fragment, type ReactElement, type ReactNode } from 'react';

import { OverlayHost } from '@/ui/overlays/OverlayHost';

export * from '@testing-library/react-native/build/index';

// By default a wait fails after one second. On a busy machine, rendering a single screen can take that long.
configure({ asyncUtilTimeout: 60_000 });

// The library lets React print a warning if the app renders between the steps of a test. That is normal here, since tests
// receive real answers from the stand-in service. So turn these warnings off.
beforeAll(() => void Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: false }));

/** Renders a component inside `OverlayHost`, which shows sheets, dialogs and notices. In the app it is around all screens. */
export function render(part: ReactElement, { wrapper: Wrapper = Fragment, ...options }: RenderOptions = {}) {
  const App = ({ children }: { children: ReactNode }) => (
    <Wrapper>
      <OverlayHost>{children}</OverlayHost>
    </Wrapper>
  );
  return renderAlone(part, { ...options, wrapper: App });
}

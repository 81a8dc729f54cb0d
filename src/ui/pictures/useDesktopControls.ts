import type { RefObject } from 'react';
import type { ViewInstance } from 'react-native';

import type { Point } from './pictureZoom';

export type DesktopControls = {
  /** The point is measured from the view's top left corner. */
  onZoom: (factor: number, point: Point) => void;
  onPrevious: () => void;
  onNext: () => void;
};

/** Handles the mouse wheel and the arrow keys in browsers. On phones, it does nothing. */
export function useDesktopControls(_view: RefObject<ViewInstance | null>, _controls: DesktopControls): void {}

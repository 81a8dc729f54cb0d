import type { RefObject } from 'react';
import type { ViewInstance } from 'react-native';

import type { Point } from './pictureZoom';

export type DesktopControls = {
  /** The point counts from the view's top left corner. */
  onZoom: (factor: number, point: Point) => void;
  onPrevious: () => void;
  onNext: () => void;
};

/** The mouse wheel and the arrow keys, which phones don't have. */
export function useDesktopControls(_view: RefObject<ViewInstance | null>, _controls: DesktopControls): void {}

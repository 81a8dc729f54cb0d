import { NavigationContext, NavigationRouteContext } from '@react-navigation/native';
import { createContext, use, useDeferredValue, useId, useLayoutEffect, type ReactNode } from 'react';

import { getOverlayLevel, type OverlayName } from './overlayOrder';

export type OverlayLayerProps = {
  layer: OverlayName;
  /** Nothing below can be used while this layer is there. */
  isModal?: boolean;
  /** Out of sight for a while. Its content lives on. */
  isHidden?: boolean;
  /** The Escape key, the back key or a browser's back button, and the escape gesture of VoiceOver. */
  onEscape?: () => void;
  /** What the back key and a browser's back button do instead. */
  onGoBack?: () => void;
  /** With every new value the layer comes to the top of its row. */
  openCount?: number;
  children: ReactNode;
};

export type ShownLayer = Omit<OverlayLayerProps, 'layer'> & { id: string; level: number };
/** In the order in which they lie above each other, the lowest first. */
export type ShownLayers = readonly ShownLayer[];

export const ChangeLayersContext = createContext<(change: (layers: ShownLayers) => ShownLayers) => void>(
  () => {
    throw new Error('A layer needs an OverlayHost around the app.');
  },
);

/** That of the layer around a component: what a dialog opens lies above it. */
const LevelContext = createContext(0);

function place(layers: ShownLayers, layer: ShownLayer): ShownLayers {
  const isSame = ({ id, openCount }: ShownLayer) => id === layer.id && openCount === layer.openCount;
  if (layers.some(isSame)) return layers.map((each) => (isSame(each) ? layer : each));
  const others = layers.filter(({ id }) => id !== layer.id);
  const isAbove = ({ level }: ShownLayer) => level > layer.level;
  return [...others.filter((each) => !isAbove(each)), layer, ...others.filter(isAbove)];
}

/**
 * Content above all screens, wherever it is written: `OverlayHost` renders it. It still finds the route and the
 * navigation of its screen, but no other context from below the host.
 */
export function OverlayLayer({ layer, children, ...props }: OverlayLayerProps) {
  const { isModal, isHidden, onEscape, onGoBack, openCount } = props;
  const id = useId();
  const level = Math.max(getOverlayLevel(layer), use(LevelContext));
  const changeLayers = use(ChangeLayersContext);
  const navigation = use(NavigationContext);
  const route = use(NavigationRouteContext);
  // At the start no notice has anything to show, and each would hold up the first screen.
  const isDue = useDeferredValue(true, isModal === true);

  useLayoutEffect(() => {
    if (!isDue) return;
    const content = (
      <NavigationContext value={navigation}>
        <NavigationRouteContext value={route}>
          <LevelContext value={level}>{children}</LevelContext>
        </NavigationRouteContext>
      </NavigationContext>
    );
    const shown = { id, level, isModal, isHidden, onEscape, onGoBack, openCount, children: content };
    changeLayers((layers) => place(layers, shown));
  }, [
    isDue,
    changeLayers,
    id,
    level,
    isModal,
    isHidden,
    onEscape,
    onGoBack,
    openCount,
    navigation,
    route,
    children,
  ]);

  useLayoutEffect(
    () => () => changeLayers((layers) => layers.filter((each) => each.id !== id)),
    [changeLayers, id],
  );
  return null;
}

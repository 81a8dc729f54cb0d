import { NavigationContext, NavigationRouteContext } from '@react-navigation/native';
import { createContext, use, useDeferredValue, useId, useLayoutEffect, type ReactNode } from 'react';

import { getOverlayLevel, type OverlayName } from './overlayOrder';

export type OverlayLayerProps = {
  layer: OverlayName;
  /** True if the user can't use what lies below until this layer closes. */
  isModal?: boolean;
  /** Hides the layer without unmounting its content. */
  isHidden?: boolean;
  /** Called for the Escape key, the escape gesture of VoiceOver, Android's back key and the browser's back button. */
  onEscape?: () => void;
  /** Called instead of `onEscape` for Android's back key and the browser's back button. */
  onGoBack?: () => void;
  /** Each new value moves the layer above the others of its level, as if it had just opened. */
  openCount?: number;
  children: ReactNode;
};

export type ShownLayer = Omit<OverlayLayerProps, 'layer'> & { id: string; level: number };
/** Sorted from the lowest to the uppermost layer. */
export type ShownLayers = readonly ShownLayer[];

/** Changes the list of layers that `OverlayHost` renders. */
export const ChangeLayersContext = createContext<(change: (layers: ShownLayers) => ShownLayers) => void>(
  () => {
    throw new Error('A layer needs an OverlayHost around the app.');
  },
);

/**
 * The level of the layer that contains a component. A new layer inside gets at least the same level. So a sheet that is
 * opened from a dialog lies above the dialog.
 */
const LevelContext = createContext(0);

/** Adds a layer above the others of its level. If the layer is open already, this only changes its content. */
function addOrUpdateLayer(layers: ShownLayers, layer: ShownLayer): ShownLayers {
  const shown = layers.find(({ id }) => id === layer.id);
  // A new `openCount` means that the layer, for example the toast, has opened again.
  const isUpdate = shown !== undefined && shown.openCount === layer.openCount;
  if (isUpdate) return layers.map((each) => (each === shown ? layer : each));

  const others = layers.filter((each) => each !== shown);
  const layersBelow = others.filter(({ level }) => level <= layer.level);
  const layersAbove = others.filter(({ level }) => level > layer.level);
  return [...layersBelow, layer, ...layersAbove];
}

/**
 * Shows its children above all screens. Like a portal, it passes them to `OverlayHost`, which renders them. This is the
 * base of `ModalLayer`, `Toast` and `Popup`: use these instead.
 */
export function OverlayLayer({ layer, children, ...props }: OverlayLayerProps) {
  const { isModal, isHidden, onEscape, onGoBack, openCount } = props;
  const id = useId();
  const level = Math.max(getOverlayLevel(layer), use(LevelContext));
  const changeLayers = use(ChangeLayersContext);
  const navigation = use(NavigationContext);
  const route = use(NavigationRouteContext);
  // True at once for a modal layer. The others, such as the toast, are mounted at the start of the app, and wait until
  // the first screen is rendered.
  const canBeAdded = useDeferredValue(true, isModal === true);

  useLayoutEffect(() => {
    if (!canBeAdded) return;
    // The children get the route and the navigation of their screen, but no other React context of the screen.
    const content = (
      <NavigationContext value={navigation}>
        <NavigationRouteContext value={route}>
          <LevelContext value={level}>{children}</LevelContext>
        </NavigationRouteContext>
      </NavigationContext>
    );
    const shown = { id, level, isModal, isHidden, onEscape, onGoBack, openCount, children: content };
    changeLayers((layers) => addOrUpdateLayer(layers, shown));
  }, [
    canBeAdded,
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

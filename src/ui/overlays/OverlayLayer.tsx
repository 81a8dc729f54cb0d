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
  /** When this number changes, the layer moves above the others of its level. The toast does this for each message. */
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

/**
 * Returns the layers with `layer` above the others of its level. A layer that is open already only gets new content.
 */
function addOrUpdateLayer(layers: ShownLayers, layer: ShownLayer): ShownLayers {
  const shown = layers.find(({ id }) => id === layer.id);
  // A new `openCount` means that the layer has opened again, such as the toast with a new message.
  const isUpdate = shown !== undefined && shown.openCount === layer.openCount;
  if (isUpdate) return layers.map((each) => (each === shown ? layer : each));

  const others = layers.filter((each) => each !== shown);
  const layersBelow = others.filter(({ level }) => level <= layer.level);
  const layersAbove = others.filter(({ level }) => level > layer.level);
  return [...layersBelow, layer, ...layersAbove];
}

/**
 * Shows its children above all screens: like a portal, it passes them to `OverlayHost`, which renders them. Screens
 * don't use this directly, but `ModalLayer`, `Toast` or `Popup`.
 */
export function OverlayLayer({ layer, children, ...props }: OverlayLayerProps) {
  const { isModal, isHidden, onEscape, onGoBack, openCount } = props;
  const id = useId();
  const level = Math.max(getOverlayLevel(layer), use(LevelContext));
  const changeLayers = use(ChangeLayersContext);
  const navigation = use(NavigationContext);
  const route = use(NavigationRouteContext);
  // A modal layer is added at once. The others, such as the toast, are mounted when the app starts, and wait until the
  // first screen is rendered.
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

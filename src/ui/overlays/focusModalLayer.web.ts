const openModalLayers = new Set<Element>();

/**
 * Makes everything below the uppermost modal layer `inert`, so that neither the keyboard nor a screen reader can reach
 * it. That is the app itself, and the other modal layers. A layer that is not modal, such as the toast, stays readable
 * even while a dialog covers it. `host` contains the app, and above it the layers.
 */
function makeCoveredLayersInert(host: Element): void {
  const [app, ...layers] = host.children;
  const topModalLayer = layers.findLast((layer) => openModalLayers.has(layer));
  app?.toggleAttribute('inert', !!topModalLayer);
  for (const layer of layers) {
    layer.toggleAttribute('inert', openModalLayers.has(layer) && layer !== topModalLayer);
  }
}

/**
 * Call this when a modal layer has opened. Moves the focus into the layer, and makes what lies below `inert`. The
 * returned function undoes both.
 */
export function focusModalLayer(view: unknown): () => void {
  const layer = view as HTMLElement;
  const host = layer.parentElement!;
  const previouslyFocused = document.activeElement as HTMLElement | null;
  openModalLayers.add(layer);
  makeCoveredLayersInert(host);
  // The dialog itself gets the focus, and none of its buttons. Otherwise a user who is still typing could press one.
  const dialog = layer.querySelector<HTMLElement>('[aria-modal]') ?? layer;
  dialog.focus({ preventScroll: true });

  return () => {
    const isFocusInLayer = () => layer.contains(document.activeElement);
    const restoreFocus = () => previouslyFocused?.focus({ preventScroll: true });
    // The `body` has the focus if the focused element has been removed.
    const isFocusLost = document.activeElement === document.body;
    const shouldRestoreFocus = isFocusInLayer() || isFocusLost;
    openModalLayers.delete(layer);
    makeCoveredLayersInert(host);
    if (shouldRestoreFocus) restoreFocus();
    // The layer is still fading out, and React may move the focus back into it after this function.
    queueMicrotask(() => {
      if (isFocusInLayer()) restoreFocus();
    });
  };
}

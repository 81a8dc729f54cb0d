const openModalLayers = new Set<Element>();

/** Makes the app and all modals below the uppermost one `inert`, so that neither keys nor screen readers reach them. */
function makeCoveredLayersInert(host: Element): void {
  const [app, ...layers] = host.children;
  const topModalLayer = layers.findLast((layer) => openModalLayers.has(layer));
  app?.toggleAttribute('inert', !!topModalLayer);
  for (const layer of layers) {
    // A layer that is not modal, such as the toast, stays readable even below a dialog.
    const isCoveredModal = openModalLayers.has(layer) && layer !== topModalLayer;
    layer.toggleAttribute('inert', isCoveredModal);
  }
}

/** Moves the focus into a modal layer that has just opened. The returned function moves the focus back. */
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
    const isFocusLost = document.activeElement === document.body; // The focused element has been removed.
    const shouldRestoreFocus = isFocusInLayer() || isFocusLost;
    openModalLayers.delete(layer);
    makeCoveredLayersInert(host);
    if (shouldRestoreFocus) restoreFocus();
    // The layer is still fading out, and React may move the focus back into the layer right after this function.
    queueMicrotask(() => {
      if (isFocusInLayer()) restoreFocus();
    });
  };
}

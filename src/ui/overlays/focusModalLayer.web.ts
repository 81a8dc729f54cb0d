/** The open modal layers. */
const modals = new Set<Element>();

/** Keeps the keys and the screen readers out of the app and of all modal layers but the uppermost. */
function sealBelow({ children: [app, ...layers] }: Element): void {
  const top = layers.findLast((layer) => modals.has(layer));
  app?.toggleAttribute('inert', !!top);
  // Notices can be read out below a dialog, too.
  for (const layer of layers) layer.toggleAttribute('inert', modals.has(layer) && layer !== top);
}

/** Moves the focus into a modal layer, and back when the returned function is called. */
export function focusModalLayer(view: unknown): () => void {
  const layer = view as HTMLElement;
  const host = layer.parentElement!;
  const focusedBefore = document.activeElement;
  modals.add(layer);
  sealBelow(host);
  // Not one of its buttons: the next key may have been meant for a text.
  (layer.querySelector<HTMLElement>('[aria-modal]') ?? layer).focus({ preventScroll: true });

  return () => {
    const hasFocus = () => layer.contains(document.activeElement);
    const giveBack = () => (focusedBefore as HTMLElement | null)?.focus({ preventScroll: true });
    const hadFocus = hasFocus() || document.activeElement === document.body;
    modals.delete(layer);
    sealBelow(host);
    if (hadFocus) giveBack();
    // React returns the focus to a layer that is still fading out.
    queueMicrotask(() => hasFocus() && giveBack());
  };
}

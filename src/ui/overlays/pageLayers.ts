type Layer = { level: number; isModal: boolean };

/** The overlays of the page. Modal ones make everything below them unusable, by keyboard too. */
const layers = new Map<Element, Layer>();

const getBlockingLevel = () =>
  Math.max(0, ...[...layers.values()].filter(({ isModal }) => isModal).map(({ level }) => level));

function updatePage(): void {
  const blockingLevel = getBlockingLevel();
  for (const element of document.body.children) {
    const layer = layers.get(element);
    // Notices stay usable below a dialog: screen readers skip what is inert.
    const isUsable = layer ? !layer.isModal || layer.level >= blockingLevel : blockingLevel === 0;
    element.toggleAttribute('inert', !isUsable);
  }
}

/** Adds a layer to the page until the returned function is called. */
export function addPageLayer(element: HTMLElement, layer: Layer): () => void {
  layers.set(element, layer);
  if (!layer.isModal) return () => layers.delete(element);

  const focusedBefore = document.activeElement;
  updatePage();
  // Not one of its buttons: the next key may have been meant for a text.
  (element.querySelector<HTMLElement>('[aria-modal]') ?? element).focus({ preventScroll: true });

  return () => {
    const { activeElement, body } = document;
    const hadFocus = activeElement === body || element.contains(activeElement);
    layers.delete(element);
    updatePage();
    if (hadFocus && focusedBefore instanceof HTMLElement) focusedBefore.focus({ preventScroll: true });
  };
}

export const isTopModal = (element: Element | null) =>
  !!element && layers.get(element)?.level === getBlockingLevel();

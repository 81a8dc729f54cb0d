type Options = { onNear: () => void; reach: number };

/** The elements that have not come near the window yet. */
const observedElements = new Map<Element, Options>();
let observer: IntersectionObserver | undefined;

/**
 * Calls `onNear` once, as soon as the element is in the browser's window or near it. With a `reach` of 0.5, this means
 * up to half a window away. Returns a function that cancels the call.
 */
export function onceNearViewport(element: Element, onNear: () => void, reach = 0.5): () => void {
  observer ??= createViewportObserver();
  observedElements.set(element, { onNear, reach });
  observer.observe(element);
  return () => stopObserving(element);
}

function stopObserving(element: Element): void {
  observedElements.delete(element);
  observer?.unobserve(element);
}

/** True if the element is visible, and in the browser's window or close to it. */
const isNearWindow = ({ target, boundingClientRect }: IntersectionObserverEntry, reach: number) => {
  const { top, bottom, left, right } = boundingClientRect;
  return (
    // An element on a covered screen is hidden. Its coordinates are 0, as if it were at the top of the window.
    target.getClientRects().length > 0 &&
    top < innerHeight * (1 + reach) &&
    bottom > -innerHeight * reach &&
    left < innerWidth * (1 + reach) &&
    right > -innerWidth * reach
  );
};

/** Creates the observer that all elements share. It calls `onNear` for each element that has come near the window. */
function createViewportObserver(): IntersectionObserver {
  const newObserver = new IntersectionObserver((entries) => {
    for (const entry of entries) {
      const options = observedElements.get(entry.target);
      if (!options || !isNearWindow(entry, options.reach)) continue;
      stopObserving(entry.target);
      options.onNear();
    }
  });
  // An observer always reports the position of an element when the observation begins. So begin again after each
  // scroll. The observer's option `rootMargin` would be simpler, but has no effect inside scroll views.
  const observeAllAgain = () => {
    newObserver.disconnect();
    for (const element of observedElements.keys()) newObserver.observe(element);
  };
  for (const type of ['scroll', 'touchend'])
    addEventListener(type, observeAllAgain, { capture: true, passive: true });
  return newObserver;
}

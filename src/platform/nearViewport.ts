type Options = { onNear: () => void; reach: number };

const observedElements = new Map<Element, Options>();
let observer: IntersectionObserver | undefined;

/**
 * Calls `onNear` once, as soon as the element is in the browser's window or close to it. `reach` says how close: 0.5 is
 * half a window's height above and below, and half its width beside it. Returns a function that cancels the call.
 */
export function onceNearViewport(element: Element, onNear: () => void, reach = 0.5): () => void {
  observer ??= createObserver();
  observedElements.set(element, { onNear, reach });
  observer.observe(element);
  return () => stopObserving(element);
}

function stopObserving(element: Element): void {
  observedElements.delete(element);
  observer?.unobserve(element);
}

const isNear = ({ target, boundingClientRect }: IntersectionObserverEntry, reach: number) => {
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

function createObserver(): IntersectionObserver {
  const newObserver = new IntersectionObserver((entries) => {
    for (const entry of entries) {
      const options = observedElements.get(entry.target);
      if (!options || !isNear(entry, options.reach)) continue;
      stopObserving(entry.target);
      options.onNear();
    }
  });
  // The option `rootMargin` of an observer has no effect inside scroll views. So this observes all elements again after
  // each scroll: an observer always reports the position of an element that is new to it.
  const observeAgain = () => {
    newObserver.disconnect();
    for (const element of observedElements.keys()) newObserver.observe(element);
  };
  for (const type of ['scroll', 'touchend'])
    addEventListener(type, observeAgain, { capture: true, passive: true });
  return newObserver;
}

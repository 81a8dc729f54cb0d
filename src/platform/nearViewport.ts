type Waiting = { onNear: () => void; reach: number };

const waiting = new Map<Element, Waiting>();
let observer: IntersectionObserver | undefined;

/**
 * In browsers: calls back once, when the element is on the screen or soon will be. `reach` tells how far beyond the
 * window's edges that begins, in its heights and widths. Returns what ends the wait.
 */
export function onceNearViewport(element: Element, onNear: () => void, reach = 0.5): () => void {
  observer ??= startWatching();
  waiting.set(element, { onNear, reach });
  observer.observe(element);
  return () => forget(element);
}

function forget(element: Element): void {
  waiting.delete(element);
  observer?.unobserve(element);
}

const isNear = ({ target, boundingClientRect }: IntersectionObserverEntry, reach: number) => {
  const { top, bottom, left, right } = boundingClientRect;
  return (
    // On a screen that lies under another one, everything would seem to be at the top.
    target.getClientRects().length > 0 &&
    top < innerHeight * (1 + reach) &&
    bottom > -innerHeight * reach &&
    left < innerWidth * (1 + reach) &&
    right > -innerWidth * reach
  );
};

function startWatching(): IntersectionObserver {
  const watcher = new IntersectionObserver((entries) => {
    for (const entry of entries) {
      const found = waiting.get(entry.target);
      if (!found || !isNear(entry, found.reach)) continue;
      forget(entry.target);
      found.onNear();
    }
  });
  // An observer's own margin does not reach into scroll views. But it reports the place of all that it is given anew.
  const lookAgain = () => {
    watcher.disconnect();
    for (const element of waiting.keys()) watcher.observe(element);
  };
  for (const type of ['scroll', 'touchend'])
    addEventListener(type, lookAgain, { capture: true, passive: true });
  return watcher;
}

/** How far beyond the window's edges, in heights and widths of the window, a thing counts as near. */
const REACH = { down: 0.5, aside: 0.5 };

const waiting = new Map<Element, () => void>();
let observer: IntersectionObserver | undefined;

/** In browsers: calls back once, when the element is on the screen or soon will be. Returns what ends the wait. */
export function whenNearScreen(element: Element, onNear: () => void): () => void {
  observer ??= startWatching();
  waiting.set(element, onNear);
  observer.observe(element);
  return () => forget(element);
}

function forget(element: Element): void {
  waiting.delete(element);
  observer?.unobserve(element);
}

const isNear = ({ top, left, right }: DOMRectReadOnly) =>
  top < innerHeight * (1 + REACH.down) &&
  left < innerWidth * (1 + REACH.aside) &&
  right > -innerWidth * REACH.aside;

function startWatching(): IntersectionObserver {
  const watcher = new IntersectionObserver((entries) => {
    for (const { target, boundingClientRect } of entries) {
      if (!isNear(boundingClientRect)) continue;
      waiting.get(target)?.();
      forget(target);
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

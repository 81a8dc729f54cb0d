/** An entry of the browser's history: which screens it shows, by the navigation's `id`, its place and its address. */
type Entry = { id?: string; place: number; address: string };

const { history, location } = window;
const readEntry = (): Entry => ({ place: 0, ...(history.state as Entry | null), address: location.href });

let here = readEntry();
/** The history's length, as far as the app has written it. Hosted pages add steps of their own. */
let length = history.length;
/** Steps that the navigation has asked for, and the browser has yet to take. */
let awaited = 0;
/** A press of a browser's button that is being taken back. */
let undone: { to: Entry; isBack?: boolean } | undefined;
/** Where the screens are until they follow a step. Somebody may be asked first, and stay. */
let left: Entry | undefined;
let pressBack: (() => void) | undefined;

// A browser tells neither where a step has led nor who asked for it.
function numberEntries(write: 'pushState' | 'replaceState', distance: 0 | 1): void {
  const original = history[write].bind(history);
  history[write] = (state: object | null, ...rest) => {
    original({ ...state, place: readEntry().place + distance }, ...rest);
    here = readEntry();
    undone = left = undefined;
    if (distance > 0) length = history.length;
  };
}
numberEntries('pushState', 1);
numberEntries('replaceState', 0);

const go = history.go.bind(history);
history.go = (distance) => {
  awaited += 1;
  undone = left = undefined;
  go(distance);
};

/**
 * The button has to meet an entry of the app's. On the first one it would leave the site, and after steps inside a
 * hosted page it would go back in there. So the same screens get a second entry.
 */
function keepWayBack(): void {
  const isOwnBelow = here.place > 0 && history.length === length;
  if (pressBack && awaited === 0 && !isOwnBelow) history.pushState(history.state, '');
}

function follow(event: PopStateEvent): void {
  const from = here;
  here = readEntry();
  const isBack = here.place < from.place;
  if (undone || (pressBack && awaited === 0 && here.place !== from.place)) {
    event.stopImmediatePropagation();
    undone ??= { to: from, isBack };
    const distance = undone.to.place - here.place;
    if (distance !== 0) return go(distance);
    const press = undone.isBack && pressBack;
    undone = undefined;
    if (press) press();
  } else if (here.id && here.id === from.id) {
    event.stopImmediatePropagation();
    if (!isBack) return;
    // The screens may have changed since. Whoever stays in the site, or returns to it, is on this entry.
    if (here.address !== from.address) history.replaceState(history.state, '', from.address);
    go(-1);
  } else if (awaited > 0) {
    awaited -= 1;
    keepWayBack();
  } else if (here.place !== from.place) left = from;
}
window.addEventListener('popstate', follow, { capture: true });

/**
 * While there is a `press`, the browser's buttons are kept from the screens: the address stays, and back calls it. The
 * navigation hears nothing of that. Call this before the navigation writes its first entry.
 */
export function holdSteps(press: (() => void) | undefined): void {
  pressBack = press;
  keepWayBack();
  if (press) return;
  // After a reload the navigation can't take a step back itself. By then whoever has chosen to leave has left.
  setTimeout(() => {
    if (!left) return;
    undone = { to: left };
    go(left.place - here.place);
    left = undefined;
  });
}

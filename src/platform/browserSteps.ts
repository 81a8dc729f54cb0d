/** An entry of the browser's history: which screens it shows, by the navigation's `id`, and how many of the app lie below. */
type Entry = {
  id?: string;
  place: number;
  /** It only repeats the one below. */
  isSpare?: boolean;
  /** What a hosted page has added above it. */
  steps?: number;
  /** The page has gone. */
  isLeft?: boolean;
};

const { history, location } = window;
const [push, replace] = [history.pushState.bind(history), history.replaceState.bind(history)];
const go = history.go.bind(history);

/** Knows the app's own entries alone, without the steps inside its pages. Older browsers have none. */
const { navigation } = window as {
  navigation?: {
    currentEntry: { index: number };
    entries(): { key: string }[];
    traverseTo(key: string): { committed: Promise<unknown> };
  };
};

/** A state is as old as its entry's last write, and knows nothing of what a page has done since. */
const toEntry = (state: unknown, place: number): Entry => ({
  place,
  ...(state as Entry | null),
  steps: 0,
  isLeft: false,
});

let here = toEntry(history.state, 0);
const entries: Entry[] = [];
entries[here.place] = here;
/** Where the screens are until they follow a press. Somebody may be asked first, and stay. */
let left: Entry | undefined;
let pressBack: (() => void) | undefined;

// After steps in a frame, WebKit gives the state of another entry, or none.
Object.defineProperty(history, 'state', { get: () => here });
const read = ({ state }: PopStateEvent): Entry => {
  const entry = toEntry(state, here.place - 1);
  return (entries[entry.place] ??= entry);
};

/** Ends a step that the app has asked for, and the browser has yet to take. What is written meanwhile waits. */
let arrive: ((event?: PopStateEvent) => void) | undefined;
const waiting: (() => void)[] = [];
const inTurn = (run: () => void) => (arrive ? void waiting.push(run) : run());

function travel(to: number, from: number): void {
  const target = navigation?.entries()[navigation.currentEntry.index + to - from];
  // Whoever waits for the step hears of its end, or gives up.
  if (target && to !== from) return void navigation!.traverseTo(target.key).committed.catch(() => undefined);
  const [low, high] = [Math.min(to, from), Math.max(to, from)];
  const between = entries.slice(low + 1, high + 1);
  const distance = between.reduce((sum, { steps = 0 }) => sum + steps, high - low || 1);
  go(to < from ? -distance : distance);
}

function expect(then: (event?: PopStateEvent) => void, patience = 1000): void {
  // No event tells of a step that ends inside a page.
  const timer = setTimeout(() => arrive?.(), patience);
  arrive = (event) => {
    clearTimeout(timer);
    arrive = undefined;
    then(event);
    for (const run of waiting.splice(0)) inTurn(run);
  };
}

function goTo(to: number, from: number, then: (event?: PopStateEvent) => void): void {
  expect(then);
  travel(to, from);
}

/** The navigation hears nothing of such a step. */
const quietly = (event?: PopStateEvent) => event?.stopImmediatePropagation();

function add(entry: Entry, url?: string | URL | null): void {
  entries.length = entry.place;
  entries.push(entry);
  push(entry, '', url);
}

/** A spare entry that a hosted page has stepped above stays, as one of the page's steps. */
const isEmptySpare = ({ isSpare, steps }: Entry) => isSpare === true && !steps;

/** The lowest of the entries that show the same screen. */
function lowestOf(entry: Entry): Entry {
  const below = entries[entry.place - 1];
  return entry.isSpare && below ? lowestOf(below) : entry;
}

/** The tabs that are not in front hide what they have from screen readers alone. */
const isPageShown = () =>
  [...document.querySelectorAll('iframe')].some(
    (page) => page.getClientRects().length > 0 && !page.closest('[aria-hidden=true]'),
  );

/** Back has to meet an entry of the app's. Browsers skip what was made without a touch. */
function keepWayBack(): void {
  const isOwnBelow = here.place > 0 && !isPageShown();
  const isTouched = navigator.userActivation?.isActive ?? true;
  if (!pressBack || isOwnBelow || !isTouched || isEmptySpare(here) || left) return;
  here = { id: here.id, place: here.place + 1, isSpare: true };
  add(here);
}

function leaveSpare(): void {
  const { id, place } = here;
  if (!isEmptySpare(here)) return;
  const { href } = location;
  const entry = (entries[place - 1] ??= { id, place: place - 1 });
  here = entry;
  goTo(entry.place, place, (event) => {
    quietly(event);
    // The screens may have changed since.
    replace(entry, '', href);
  });
}

history.pushState = (state: object, _, url) => {
  inTurn(leaveSpare);
  const entry = { ...state, place: here.place + 1 };
  here = entry;
  left = undefined;
  inTurn(() => add(entry, url));
};

/**
 * Another screen takes the place of one whose page had steps. A press of back would do nothing for each of them, so the
 * entry is made anew. Where none lies below, no event tells that the steps are gone.
 */
function replaceAll(entry: Entry, top: Entry, url?: string | URL | null): void {
  const { place } = entry;
  const steps = entries.slice(place, top.place + 1).reduce((sum, one) => sum + (one.steps ?? 0) + 1, -1);
  // Another write may have come first.
  if (steps === 0) return replace(entry, '', url);
  const finish = (write: () => void) => (event?: PopStateEvent) => {
    quietly(event);
    entry.steps = 0;
    write();
  };
  if (place > 0)
    return goTo(
      place - 1,
      top.place,
      finish(() => add(entry, url)),
    );
  const write = finish(() => replace(entry, '', url));
  expect((event) => {
    if (navigation) return write(event);
    // WebKit goes on writing to the entry of the page's step, until the app has taken a step of its own.
    quietly(event);
    entries.length = place + 1;
    push(entry, '', url);
    goTo(place, place + 1, write);
  });
  go(-steps);
}

/** Entries that a hidden tab has lost to another, with the steps of its page. */
const lost = new WeakSet<Entry>();

/** Whether that has happened to a page since it was last asked. */
export const hasLostSteps = (page: Entry) => lost.delete(page);

history.replaceState = (state: object, _, url) => {
  const top = here;
  const lowest = getEntry();
  const isLeft = (top !== lowest || lowest.steps) && (lowest.isLeft || !isPageShown());
  if (isLeft) lost.add((here = lowest));
  const entry = Object.assign(here, state);
  left = undefined;
  inTurn(() => (isLeft ? replaceAll(entry, top, url) : replace(entry, '', url)));
};

/** Where the screen is that lies so many below. */
function placeBelow(distance: number, { place } = getEntry()): number {
  const below = entries[place - 1];
  return distance > 1 && below ? placeBelow(distance - 1, lowestOf(below)) : place - distance;
}

history.go = (distance = 0) =>
  inTurn(() => {
    left = undefined;
    const place = distance < 0 ? placeBelow(-distance) : here.place + distance;
    goTo(place, here.place, (event) => {
      if (event) here = read(event);
    });
  });

function follow(event: PopStateEvent): void {
  if (arrive) return arrive(event);
  const entry = read(event);
  const isBack = entry.place <= here.place;
  // A page that is reached again begins anew.
  if (!isBack) entry.steps = 0;
  // On the way back an empty spare entry is a step like others: from there the way leads on.
  if (pressBack || (isEmptySpare(entry) && !isBack)) {
    quietly(event);
    return goTo(here.place, entry.place, (arrival) => {
      quietly(arrival);
      if (isBack) pressBack?.();
    });
  }
  // What a page has left behind whose screen gave way to this one.
  if (entry === here) {
    quietly(event);
    return go(-(entry.steps || 1));
  }
  // It shows what was there already.
  if (here.isSpare && entry === entries[here.place - 1]) {
    here = entry;
    quietly(event);
    return go(-1);
  }
  left = here;
  here = entry;
}
window.addEventListener('popstate', follow, { capture: true });

/**
 * While there is a `press`, the browser's buttons are kept from the screens: the address stays, and back calls it. The
 * navigation hears nothing of that. Call this before the navigation writes its first entry.
 */
export function holdSteps(press: (() => void) | undefined): void {
  pressBack = press;
  inTurn(press ? keepWayBack : leaveSpare);
  if (press) return;
  // After a reload the navigation can't take a step back itself. By then whoever has chosen to leave has left.
  setTimeout(() => {
    if (!left) return;
    const { place } = here;
    here = left;
    left = undefined;
    goTo(here.place, place, quietly);
  });
}

/** That of the screens in front. */
export const getEntry = (): Entry => lowestOf(here);

/** The same for a page that opens there. What the entry has lost before was another's. */
export function takeEntry(): Entry {
  const entry = getEntry();
  lost.delete(entry);
  return entry;
}

/** The screen in front has taken the place of one that was opened from the same screen. After a reload nobody else knows. */
export function noteRepeat(): void {
  if (here.place > 0) here.isSpare = true;
}

/** Once the browser has taken the steps that the app has asked for, and the navigation has written what came of them. */
export const afterSteps = (run: () => void) => inTurn(() => void setTimeout(run));

export const isNewestEntry = () => entries.length === here.place + 1;

/** Tells of steps inside a hosted page, whose screen has this entry. */
export function notePageSteps(page: Entry, steps: number): void {
  const entry = page === getEntry() ? here : page;
  // The page in a hidden tab tells of steps back that were counted when its entry went.
  entry.steps = Math.max((entry.steps ?? 0) + steps, 0);
  entry.isLeft = false;
}

/** The hosted page has closed, while its screen's entry may still be the one in front. */
export const notePageEnd = (page: Entry | undefined) => void (page && (page.isLeft = true));

/** One step back inside a hosted page, if that is still due once the app's own steps are taken. */
export const stepBackInPage = (isDue: () => boolean) =>
  // The navigation begins its step after the screens have changed.
  void setTimeout(() => inTurn(() => isDue() && go(-1)));

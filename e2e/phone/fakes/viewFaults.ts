import { isModal, isRawText, isText, textOf, type PlacedView, type View } from './views';

/** Props that contain texts. In these props, "10px" is not a length. */
const TEXT_PROPS = /^(text|placeholder|testID|accessibility.*)$/;
const BROWSER_VALUE = /^(fixed|sticky|inline(-\w+)?|block|grid|(fit|min|max)-content|(calc|var|env)\(.*)$/;
const BROWSER_LENGTH = /^-?[\d.]+(px|r?em|[dsl]?v[hw])$/;

const isOnlyForBrowsers = (name: string, value: unknown) =>
  typeof value === 'string' &&
  !TEXT_PROPS.test(name) &&
  (BROWSER_VALUE.test(value) || BROWSER_LENGTH.test(value));

const checkedViews = new WeakSet<View>();

/** Finds mistakes that work in browsers, but not on phones. Checks each view only once. */
export function findViewFaults(placed: PlacedView[]): string[] {
  const faults: string[] = [];
  for (const { view, ancestors } of placed) {
    if (checkedViews.has(view)) continue;
    checkedViews.add(view);
    const parent = ancestors.at(-1);
    // The app must not use React Native's `Modal`. If two are open on iOS and the lower one closes, it stays on the screen,
    // and gets all touches.
    if (isModal(view)) faults.push('A modal window of the system');
    if (isRawText(view) && !(parent && isText(parent))) faults.push(`Text outside a Text: "${textOf(view)}"`);
    for (const [name, value] of Object.entries(view.props)) {
      if (isOnlyForBrowsers(name, value) || Number.isNaN(value)) {
        faults.push(`A value that phones do not know: ${name}: ${value} on ${view.type}`);
      }
    }
  }
  return faults;
}

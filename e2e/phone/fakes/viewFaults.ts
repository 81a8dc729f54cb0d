import { isModal, isRawText, isText, textOf, type Placed, type View } from './views';

/** Props that hold what people wrote, where "10px" is no style. */
const WORDS = /^(text|placeholder|testID|accessibility.*)$/;
const BROWSER_VALUE = /^(fixed|sticky|inline(-\w+)?|block|grid|(fit|min|max)-content|(calc|var|env)\(.*)$/;
const BROWSER_LENGTH = /^-?[\d.]+(px|r?em|[dsl]?v[hw])$/;

const isOnlyForBrowsers = (name: string, value: unknown) =>
  typeof value === 'string' && !WORDS.test(name) && (BROWSER_VALUE.test(value) || BROWSER_LENGTH.test(value));

const checked = new WeakSet<View>();

/** What browsers forgive and phones do not. */
export function findViewFaults(placed: Placed[]): string[] {
  const faults: string[] = [];
  for (const { view, ancestors } of placed) {
    if (checked.has(view)) continue;
    checked.add(view);
    const parent = ancestors.at(-1);
    // On iOS one that closes below another one stays, and takes all touches.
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

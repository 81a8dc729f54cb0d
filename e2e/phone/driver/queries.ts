import {
  flatten,
  isInput,
  isSwitch,
  isText,
  reactPropsOf,
  textOf,
  type Placed,
  type View,
} from '../fakes/views';

/** A text has to be equal, apart from its white space. */
export type Words = string | RegExp;

/** A text, a label or a placeholder; or a role with its name, a test id, or the type of a native view. */
export type Query = Words | { role?: string; name?: Words; testID?: string; type?: Words };

const tidy = (text: string) => text.replace(/\s+/g, ' ').trim();

/** Keeps a word whole on Android, and is not seen. */
const GLUE = '\u034f';

export function fits(words: Words, value: unknown): boolean {
  if (typeof value !== 'string') return false;
  const text = tidy(value.replaceAll(GLUE, ''));
  return typeof words === 'string' ? text === tidy(words) : words.test(text);
}

/** Covered screens and other tabs stay mounted, but are hidden from screen readers. */
const isHidden = (view: View) =>
  view.props.display === 'none' ||
  view.props.accessibilityElementsHidden === true ||
  view.props.importantForAccessibility === 'no-hide-descendants';

export const shownViews = (roots: View[]): Placed[] => flatten(roots, isHidden);

function roleOf(view: View): unknown {
  if (isInput(view)) return 'textbox';
  return isSwitch(view) ? 'switch' : (view.props.role ?? view.props.accessibilityRole);
}

export function matches(query: Query, view: View): boolean {
  const { accessibilityLabel: label, placeholder, testID } = view.props;
  if (typeof query === 'string' || query instanceof RegExp) {
    return [isText(view) && textOf(view), label, placeholder].some((value) => fits(query, value));
  }
  return (
    (query.role === undefined || roleOf(view) === query.role) &&
    (query.testID === undefined || testID === query.testID) &&
    (query.type === undefined || fits(query.type, view.type)) &&
    (query.name === undefined || fits(query.name, label ?? placeholder ?? textOf(view)))
  );
}

/** A read-only input is iOS's selectable text. */
export function isPressable(view: View): boolean {
  const { onClick, accessible, focusable, editable } = reactPropsOf(view);
  return Boolean(onClick) && ![accessible, focusable, editable].includes(false);
}

const hasName = (view: View) =>
  flatten([view]).some(({ view: part }) => part.props.accessibilityLabel || part.props.placeholder) ||
  tidy(textOf(view)) !== '';

export const unnamedControls = (roots: View[]): string[] =>
  shownViews(roots)
    .filter(({ view }) => isPressable(view) && !(roleOf(view) && hasName(view)))
    .map(({ view }) => `${view.type} "${tidy(textOf(view))}" ${JSON.stringify(view.props)}`);

export const shownTexts = (roots: View[]): string[] =>
  shownViews(roots)
    .filter(({ view }) => view.type === 'RCTText')
    .map(({ view }) => tidy(textOf(view)));

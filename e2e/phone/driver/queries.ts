import {
  flatten,
  isInput,
  isSwitch,
  isText,
  getReactProps,
  textOf,
  type PlacedView,
  type View,
} from '../fakes/views';

/** What to look for in a text. A string must equal the whole text, but white space doesn't count. */
export type TextPattern = string | RegExp;

/**
 * Describes the view that a test looks for. A string or RegExp stands for the view's text, label or placeholder. An object
 * can also name the role, the test ID or the type of the native view.
 */
export type Query = TextPattern | { role?: string; name?: TextPattern; testID?: string; type?: TextPattern };

/** On Android the app puts this invisible character between letters, so that a word stays on one line. */
export const WORD_JOINER = '\u034f';

/** Returns the text as the user reads it. */
const normalizeText = (text: string) => text.replaceAll(WORD_JOINER, '').replace(/\s+/g, ' ').trim();

export function matchesText(pattern: TextPattern, value: unknown): boolean {
  if (typeof value !== 'string') return false;
  const text = normalizeText(value);
  return typeof pattern === 'string' ? text === normalizeText(pattern) : pattern.test(text);
}

/** True for views that screen readers ignore, such as covered screens and other tabs. These stay mounted. */
const isHidden = (view: View) =>
  view.props.display === 'none' ||
  view.props.accessibilityElementsHidden === true ||
  view.props.importantForAccessibility === 'no-hide-descendants';

export const shownViews = (roots: View[]): PlacedView[] => flatten(roots, isHidden);

function roleOf(view: View): unknown {
  if (isInput(view)) return 'textbox';
  return isSwitch(view) ? 'switch' : (view.props.role ?? view.props.accessibilityRole);
}

/** True if the view is the one that a test looks for. All fields of the query must match. */
export function matches(query: Query, view: View): boolean {
  const { accessibilityLabel: label, placeholder, testID } = view.props;
  if (typeof query === 'string' || query instanceof RegExp) {
    return [isText(view) && textOf(view), label, placeholder].some((value) => matchesText(query, value));
  }
  return (
    (query.role === undefined || roleOf(view) === query.role) &&
    (query.testID === undefined || testID === query.testID) &&
    (query.type === undefined || matchesText(query.type, view.type)) &&
    (query.name === undefined || matchesText(query.name, label ?? placeholder ?? textOf(view)))
  );
}

/** True if the user can press this view. A read-only input doesn't count: on iOS it is a text that can be selected. */
export function isPressable(view: View): boolean {
  const { onClick, accessible, focusable, editable } = getReactProps(view);
  return Boolean(onClick) && ![accessible, focusable, editable].includes(false);
}

const hasName = (view: View) =>
  flatten([view]).some(({ view: part }) => part.props.accessibilityLabel || part.props.placeholder) ||
  normalizeText(textOf(view)) !== '';

/** Describes the buttons that a screen reader can't announce, because they have no role or no name. */
export const unnamedControls = (roots: View[]): string[] =>
  shownViews(roots)
    .filter(({ view }) => isPressable(view) && !(roleOf(view) && hasName(view)))
    .map(({ view }) => `${view.type} "${normalizeText(textOf(view))}" ${JSON.stringify(view.props)}`);

export const getVisibleTexts = (roots: View[]): string[] =>
  shownViews(roots)
    .filter(({ view }) => view.type === 'RCTText')
    .map(({ view }) => normalizeText(textOf(view)));

import {
  Children,
  cloneElement,
  use,
  type PropsWithChildren,
  type ReactElement,
  type ReactNode,
} from 'react';
import { unstable_TextAncestorContext as TextAncestor, type TextProps } from 'react-native';

/**
 * An invisible character without width. Android breaks no line at this character. The usual character for that, the
 * word joiner, would leave a visible gap, because it gets letter spacing.
 */
const GLUE = '\u034f';
/** Matches the positions inside a word at which Android may break a line: before and after each Korean syllable. */
const BREAKS_IN_WORD = /(?<=[가-힣])(?=[가-힣\w])|(?<=\w)(?=[가-힣])/g;
/** A shorter text is not changed, because it fits on one line. */
const MIN_LENGTH = 8;
/** A longer text is not changed. It is usually written by a member, and its layout would take twice as long. */
const MAX_LENGTH = 300;

/** Returns the children of a text: strings, numbers, and elements such as a nested `Text` with bold words. */
const getTextParts = (children: ReactNode) =>
  Children.toArray(children) as (string | number | ReactElement<PropsWithChildren>)[];

const getPlainText = (children: ReactNode): string =>
  getTextParts(children)
    .map((part) => (typeof part === 'object' ? getPlainText(part.props.children) : part))
    .join('');

/**
 * Inserts the invisible `GLUE` between the letters of each word. A word can begin in one part of the text and end in
 * the next part, for example if only its beginning is bold. So this function needs the last letter before each part.
 */
function preventBreaksInWords(children: ReactNode, letterBefore = ''): ReactNode {
  let lastLetter = letterBefore;
  return getTextParts(children).map((part) => {
    const previousLetter = lastLetter;
    lastLetter = getPlainText(part).at(-1) ?? lastLetter;
    if (typeof part === 'object') {
      return cloneElement(part, undefined, preventBreaksInWords(part.props.children, previousLetter));
    }
    // The previous letter is removed again, but the glue behind it stays at the beginning of this part.
    return `${previousLetter}${part}`.replace(BREAKS_IN_WORD, GLUE).slice(previousLetter.length);
  });
}

/**
 * Returns the props of a text with an invisible glue in its words, so that Android breaks lines only between words.
 * Screen readers get the text without the glue. A text that the user can copy is not changed.
 */
export function useUnbrokenWords(props: TextProps): TextProps {
  // If a text is inside another text, the call for the outer text has changed the words of both.
  const isInsideText = use(TextAncestor);
  if (isInsideText || props.selectable || props.numberOfLines === 1) return props;
  const text = getPlainText(props.children);
  if (!text.includes(' ') || text.length < MIN_LENGTH || text.length > MAX_LENGTH) return props;
  return { accessibilityLabel: text, ...props, children: preventBreaksInWords(props.children) };
}

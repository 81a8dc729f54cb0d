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
 * An invisible character without width, at which Android doesn't break a line. The usual word joiner would be visible,
 * because it gets letter spacing.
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
 * Inserts the glue between the letters of each word. A word can begin in one part and end in the next, for example if
 * only its beginning is bold. So each part is read together with the last letter before it.
 */
function glueWords(children: ReactNode, letterBefore = ''): ReactNode {
  let lastLetter = letterBefore;
  return getTextParts(children).map((part) => {
    const previousLetter = lastLetter;
    lastLetter = getPlainText(part).at(-1) ?? lastLetter;
    if (typeof part === 'object') {
      return cloneElement(part, undefined, glueWords(part.props.children, previousLetter));
    }
    return `${previousLetter}${part}`.replace(BREAKS_IN_WORD, GLUE).slice(previousLetter.length);
  });
}

/**
 * Returns the props of a text with an invisible glue in its words, so that Android breaks lines only between words.
 * Screen readers get the text without the glue. A text that the user can copy is not changed.
 */
export function useUnbrokenWords(props: TextProps): TextProps {
  const isInsideText = use(TextAncestor);
  if (isInsideText || props.selectable || props.numberOfLines === 1) return props;
  const text = getPlainText(props.children);
  if (!text.includes(' ') || text.length < MIN_LENGTH || text.length > MAX_LENGTH) return props;
  return { accessibilityLabel: text, ...props, children: glueWords(props.children) };
}

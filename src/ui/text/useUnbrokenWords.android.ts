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
 * An invisible character at which Android breaks no line. The usual character for this, the word joiner, would leave a
 * visible gap.
 */
const GLUE = '\u034f';
/** Matches the positions inside a word at which Android may break a line: before and after each Korean syllable. */
const BREAKS_IN_WORD = /(?<=[가-힣])(?=[가-힣\w])|(?<=\w)(?=[가-힣])/g;
/** A shorter text is not changed, because it fits on one line. */
const MIN_LENGTH = 8;
/** A longer text is not changed, because its layout would take twice as long. */
const MAX_LENGTH = 300;

/** Returns the children of a text: strings, numbers, and elements such as a nested `Text` with bold words. */
const getTextParts = (children: ReactNode) =>
  Children.toArray(children) as (string | number | ReactElement<PropsWithChildren>)[];

const getPlainText = (children: ReactNode): string =>
  getTextParts(children)
    .map((part) => (typeof part === 'object' ? getPlainText(part.props.children) : part))
    .join('');

/**
 * Inserts the invisible `GLUE` between the letters of each word. A word can go on from one element to the next, as in
 * <b>자동</b>차. So `letterBefore` is the last letter before `children`.
 */
function preventBreaksInWords(children: ReactNode, letterBefore = ''): ReactNode {
  let lastLetter = letterBefore;
  return getTextParts(children).map((part) => {
    const previousLetter = lastLetter;
    lastLetter = getPlainText(part).at(-1) ?? lastLetter;
    if (typeof part === 'object') {
      return cloneElement(part, undefined, preventBreaksInWords(part.props.children, previousLetter));
    }
    // Glue also belongs between the previous letter and this part. So add that letter, and remove it again afterwards.
    return `${previousLetter}${part}`.replace(BREAKS_IN_WORD, GLUE).slice(previousLetter.length);
  });
}

/** Inserts invisible characters into the words of a text, so that Android breaks lines only between words. */
export function useUnbrokenWords(props: TextProps): TextProps {
  const isInsideText = use(TextAncestor); // The outer text has changed this text already.
  const canBeCopied = props.selectable;
  const hasOneLine = props.numberOfLines === 1;
  if (isInsideText || canBeCopied || hasOneLine) return props;
  const text = getPlainText(props.children);
  if (!text.includes(' ') || text.length < MIN_LENGTH || text.length > MAX_LENGTH) return props;
  // Screen readers get the text without the invisible characters.
  return { accessibilityLabel: text, ...props, children: preventBreaksInWords(props.children) };
}

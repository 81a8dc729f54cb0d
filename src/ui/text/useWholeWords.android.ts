import { Children, use, type ReactNode } from 'react';
import { unstable_TextAncestorContext as TextAncestor, type TextProps } from 'react-native';

/** Can't be seen and takes no room. A word joiner would get letter spacing of its own. */
const GLUE = '\u034f';
/** Android ends a line after any Korean syllable. */
const WITHIN_WORD = /(?<=[가-힣])(?=[가-힣\w])|(?<=\w)(?=[가-힣])/g;
/** A shorter text has room on one line. A longer one is mostly a member's, and would take twice as long to lay out. */
const [MIN_LENGTH, MAX_LENGTH] = [8, 300];

/** Nothing for a text with parts that have a look of their own. */
function plainTextOf(children: ReactNode): string {
  const parts = Children.toArray(children);
  return parts.every((part) => typeof part !== 'object') ? parts.join('') : '';
}

/**
 * Lets the lines of a text end only between words: glues the letters of each word together. Screen readers get the
 * text without the glue, and a text that can be copied has none.
 */
export function useWholeWords(props: TextProps): TextProps {
  const isPart = use(TextAncestor);
  const text = plainTextOf(props.children);
  const isSuited = text.includes(' ') && text.length >= MIN_LENGTH && text.length <= MAX_LENGTH;
  if (!isSuited || isPart || props.selectable || props.numberOfLines === 1) return props;
  return { accessibilityLabel: text, ...props, children: text.replace(WITHIN_WORD, GLUE) };
}

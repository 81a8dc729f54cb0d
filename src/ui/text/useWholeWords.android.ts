import {
  Children,
  cloneElement,
  use,
  type PropsWithChildren,
  type ReactElement,
  type ReactNode,
} from 'react';
import { unstable_TextAncestorContext as TextAncestor, type TextProps } from 'react-native';

/** Can't be seen and takes no room. A word joiner would get letter spacing of its own. */
const GLUE = '\u034f';
/** Android ends a line after any Korean syllable. */
const WITHIN_WORD = /(?<=[가-힣])(?=[가-힣\w])|(?<=\w)(?=[가-힣])/g;
/** A shorter text has room on one line. A longer one is mostly a member's, and would take twice as long to lay out. */
const [MIN_LENGTH, MAX_LENGTH] = [8, 300];

/** A text holds words, and texts with a look of their own, such as bold words. */
const partsOf = (node: ReactNode) =>
  Children.toArray(node) as (string | number | ReactElement<PropsWithChildren>)[];

const plainTextOf = (node: ReactNode): string =>
  partsOf(node)
    .map((part) => (typeof part === 'object' ? plainTextOf(part.props.children) : part))
    .join('');

/** `before` is the letter in front of the text: a word may go on from one part to the next. */
function glue(node: ReactNode, before = ''): ReactNode {
  let last = before;
  return partsOf(node).map((part) => {
    const previous = last;
    last = plainTextOf(part).at(-1) ?? last;
    return typeof part === 'object'
      ? cloneElement(part, undefined, glue(part.props.children, previous))
      : `${previous}${part}`.replace(WITHIN_WORD, GLUE).slice(previous.length);
  });
}

/**
 * Lets the lines of a text end only between words: glues the letters of each word together. Screen readers get the
 * text without the glue, and a text that can be copied has none.
 */
export function useWholeWords(props: TextProps): TextProps {
  const isPart = use(TextAncestor);
  if (isPart || props.selectable || props.numberOfLines === 1) return props;
  const text = plainTextOf(props.children);
  if (!text.includes(' ') || text.length < MIN_LENGTH || text.length > MAX_LENGTH) return props;
  return { accessibilityLabel: text, ...props, children: glue(props.children) };
}

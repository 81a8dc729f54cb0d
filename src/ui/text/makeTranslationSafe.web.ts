import {
  Children,
  createElement,
  Fragment,
  type PropsWithChildren,
  type ReactElement,
  type ReactNode,
} from 'react';

/**
 * A browser that translates the page puts elements of its own in place of texts. React copes with that only where a text
 * is all that its element holds. So texts side by side become one, and one beside an element gets an element of its own.
 */
export function makeTranslationSafe(children: ReactNode): ReactNode {
  const elements: ReactNode[] = [];
  let text = '';
  const endText = () => {
    if (text) elements.push(createElement('span', { key: elements.length }, text));
    text = '';
  };
  for (const part of Children.toArray(children) as (string | number | ReactElement<PropsWithChildren>)[]) {
    if (typeof part === 'object') {
      endText();
      elements.push(
        part.type === Fragment
          ? createElement('span', { key: part.key }, makeTranslationSafe(part.props.children))
          : part,
      );
    } else text += part;
  }
  if (elements.length === 0) return text;
  endText();
  return elements;
}

import {
  Children,
  createElement,
  Fragment,
  type PropsWithChildren,
  type ReactElement,
  type ReactNode,
} from 'react';

/**
 * Puts each text that stands beside an element into a `span`: `Price: <b>5</b>` becomes `<span>Price: </span><b>5</b>`.
 * Otherwise, React could not update this text after the browser has translated the page.
 */
export function makeTranslationSafe(children: ReactNode): ReactNode {
  const elements: ReactNode[] = [];
  /** The texts since the last element. They share one `span`. */
  let text = '';
  const addTextInSpan = () => {
    if (text) elements.push(createElement('span', { key: elements.length }, text));
    text = '';
  };
  for (const part of Children.toArray(children) as (string | number | ReactElement<PropsWithChildren>)[]) {
    if (typeof part !== 'object') {
      text += part;
      continue;
    }
    addTextInSpan();
    const isFragment = part.type === Fragment; // It can contain texts and elements, too.
    elements.push(
      isFragment ? createElement('span', { key: part.key }, makeTranslationSafe(part.props.children)) : part,
    );
  }
  const isOnlyText = elements.length === 0;
  if (isOnlyText) return text;
  addTextInSpan();
  return elements;
}

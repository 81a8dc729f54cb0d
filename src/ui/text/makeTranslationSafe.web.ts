import {
  Children,
  createElement,
  Fragment,
  type PropsWithChildren,
  type ReactElement,
  type ReactNode,
} from 'react';

/**
 * Prepares the children of a text for browsers that translate the page. After the translation, React can update a text
 * only if it is the only child of its element. So a text that stands beside an element gets its own `span`.
 */
export function makeTranslationSafe(children: ReactNode): ReactNode {
  const elements: ReactNode[] = [];
  /** Collects adjacent texts, until the next element follows. */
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
    const isFragment = part.type === Fragment; // Its children are part of this text, so they have to be prepared, too.
    elements.push(
      isFragment ? createElement('span', { key: part.key }, makeTranslationSafe(part.props.children)) : part,
    );
  }
  const isOnlyText = elements.length === 0;
  if (isOnlyText) return text;
  addTextInSpan();
  return elements;
}

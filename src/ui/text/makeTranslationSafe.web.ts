import {
  Children,
  createElement,
  Fragment,
  type PropsWithChildren,
  type ReactElement,
  type ReactNode,
} from 'react';

/**
 * Prepares the children of a text for browsers that translate the page. Such a browser replaces texts by its own
 * elements. After that React can update a text only if it is the only child of its element. So adjacent texts are
 * joined, and a text beside an element gets its own `span`.
 */
export function makeTranslationSafe(children: ReactNode): ReactNode {
  const elements: ReactNode[] = [];
  let text = '';
  const wrapText = () => {
    if (text) elements.push(createElement('span', { key: elements.length }, text));
    text = '';
  };
  for (const part of Children.toArray(children) as (string | number | ReactElement<PropsWithChildren>)[]) {
    if (typeof part !== 'object') {
      text += part;
      continue;
    }
    wrapText();
    const isFragment = part.type === Fragment;
    elements.push(
      isFragment ? createElement('span', { key: part.key }, makeTranslationSafe(part.props.children)) : part,
    );
  }
  const isOnlyText = elements.length === 0;
  if (isOnlyText) return text;
  wrapText();
  return elements;
}

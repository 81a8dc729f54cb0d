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
 * elements. After that, React can update a text only if the text is the only child of its element. So this function
 * joins adjacent texts, and puts a text that stands beside an element into its own `span`.
 */
export function makeTranslationSafe(children: ReactNode): ReactNode {
  const elements: ReactNode[] = [];
  /** The adjacent texts that are not in `elements` yet. */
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
    const isFragment = part.type === Fragment;
    elements.push(
      isFragment ? createElement('span', { key: part.key }, makeTranslationSafe(part.props.children)) : part,
    );
  }
  const isOnlyText = elements.length === 0;
  if (isOnlyText) return text;
  addTextInSpan();
  return elements;
}

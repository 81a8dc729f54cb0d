import { AccessibilityInfo, Keyboard, type ViewInstance } from 'react-native';

/** By then a layer has been drawn, and has come to rest. Screen readers pass over what is out of sight. */
const ARRIVAL = 400;

/** A modal layer has opened: the keyboard would cover it, and screen readers begin to read in it. */
export function focusModalLayer(layer: ViewInstance): () => void {
  Keyboard.dismiss();
  const timer = setTimeout(() => void readFrom(layer), ARRIVAL);
  return () => clearTimeout(timer);
}

async function readFrom(layer: ViewInstance): Promise<void> {
  if (!(await AccessibilityInfo.isScreenReaderEnabled())) return;
  const target = findText(layer) ?? layer.firstElementChild ?? layer;
  AccessibilityInfo.sendAccessibilityEvent(target as ViewInstance, 'focus');
}

type Element = ViewInstance['children'][number];

/** No screen reader stands on a view that only holds others. */
function findText({ children }: Pick<Element, 'children'>): Element | undefined {
  for (const child of children) {
    const text = child.tagName === 'RN:Paragraph' ? child : findText(child);
    if (text) return text;
  }
  return undefined;
}

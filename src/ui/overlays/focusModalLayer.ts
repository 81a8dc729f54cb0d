import { AccessibilityInfo, Keyboard, type ViewInstance } from 'react-native';

/** Milliseconds until a new layer has slid into the screen. Screen readers can't focus what is still outside. */
const OPENING_DURATION = 400;

/**
 * Call this when a modal layer has opened. Closes the keyboard, which would cover the layer, and moves the screen
 * reader into the layer. The returned function cancels that move if it is still pending.
 */
export function focusModalLayer(layer: ViewInstance): () => void {
  Keyboard.dismiss();
  const timer = setTimeout(() => void moveScreenReaderInto(layer), OPENING_DURATION);
  return () => clearTimeout(timer);
}

async function moveScreenReaderInto(layer: ViewInstance): Promise<void> {
  if (!(await AccessibilityInfo.isScreenReaderEnabled())) return;
  const target = findFirstText(layer) ?? layer.firstElementChild ?? layer;
  AccessibilityInfo.sendAccessibilityEvent(target as ViewInstance, 'focus');
}

type Element = ViewInstance['children'][number];

/** Returns the first text in a view. Screen readers can focus a text, but not a view that only contains other views. */
function findFirstText({ children }: Pick<Element, 'children'>): Element | undefined {
  for (const child of children) {
    const text = child.tagName === 'RN:Paragraph' ? child : findFirstText(child);
    if (text) return text;
  }
  return undefined;
}

import { AccessibilityInfo, Keyboard, type ViewInstance } from 'react-native';

/** Milliseconds until a new layer has slid into the screen. Screen readers can't focus what is still outside. */
const OPENING_DURATION = 400;

/**
 * Call this when a modal layer has opened. Closes the keyboard, and moves the screen reader into the layer. Returns a
 * cleanup function.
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

/** Returns the first text in a view, because screen readers can't focus a view that only contains other views. */
function findFirstText({ children }: Pick<Element, 'children'>): Element | undefined {
  for (const child of children) {
    const isText = child.tagName === 'RN:Paragraph';
    const text = isText ? child : findFirstText(child);
    if (text) return text;
  }
  return undefined;
}

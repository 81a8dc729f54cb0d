import { StyleSheet, View } from 'react-native';

import { useVisibleArea } from '@/ui/keyboard/visibleArea';

import type { LayerAreaProps } from './LayerArea';

/**
 * The area in which an overlay is shown. A modal fills the whole page, because it closes the on-screen keyboard. Other
 * layers, such as the toast, fill only the part that the keyboard doesn't cover.
 */
export function LayerArea({ isModal, style, ...viewProps }: LayerAreaProps) {
  const visibleArea = useVisibleArea();
  return (
    <View
      {...viewProps}
      tabIndex={isModal ? -1 : undefined}
      pointerEvents="box-none"
      style={[styles.page, isModal ? styles.whole : visibleArea, style]}
    />
  );
}

const styles = StyleSheet.create({
  page: { position: 'fixed' as 'absolute', left: 0, right: 0 },
  whole: { top: 0, bottom: 0 },
});

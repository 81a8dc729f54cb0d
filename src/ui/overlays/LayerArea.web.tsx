import { StyleSheet, View } from 'react-native';

import { useVisibleArea } from '@/ui/keyboard/visibleArea';

import type { LayerAreaProps } from './LayerArea';

/** A notice must clear the on-screen keyboard. A modal layer closes it by taking the focus. */
export function LayerArea({ isModal, style, ...view }: LayerAreaProps) {
  const visibleArea = useVisibleArea();
  return (
    <View
      {...view}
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

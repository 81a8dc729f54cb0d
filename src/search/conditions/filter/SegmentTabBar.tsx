import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { isWeb } from '@/core/config/platformFlags';
import { Colors } from '@/core/theme';
import { SegmentedControl } from '@/ui/tabs/SegmentedControl';
import type { TabRoute } from '@/ui/tabs/types';

type Props<Route> = {
  routes: readonly Route[];
  currentIndex: number;
  renderScene: (scene: { route: Route }) => ReactNode;
  onIndexChange: (index: number) => void;
  margin?: number;
};

/** A bar of tabs, with the page of the selected tab below it. */
export function SegmentTabBar<Route extends TabRoute>({
  routes,
  currentIndex,
  renderScene,
  onIndexChange,
  margin = 0,
}: Props<Route>) {
  return (
    <View style={styles.view}>
      <SegmentedControl
        routes={routes}
        currentIndex={currentIndex}
        onIndexChange={onIndexChange}
        margin={margin}
      />
      <View style={styles.view}>
        {/* All pages stay mounted, in the same position. In a pager, a drag on a slider could move the pages instead. */}
        {routes.map((route, index) => (
          <View
            key={route.key}
            aria-hidden={index !== currentIndex}
            style={[StyleSheet.absoluteFill, index !== currentIndex && styles.hidden]}
          >
            {renderScene({ route })}
          </View>
        ))}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  view: { flex: 1, backgroundColor: Colors.base.white },
  // On phones, `display: 'none'` would remove the native views of the page, and with them its scroll position.
  hidden: isWeb ? { display: 'none' } : { opacity: 0, pointerEvents: 'none' },
});

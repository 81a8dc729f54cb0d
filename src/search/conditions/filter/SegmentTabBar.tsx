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

/**
 * Pages under a bar in which a pill slides to the chosen segment. All pages stay mounted. They lie on top of each
 * other and not in a pager, which would vie with their sliders for a finger.
 */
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
  // A phone drops the views of what is not displayed, and with them the place of scrolling.
  hidden: isWeb ? { display: 'none' } : { opacity: 0, pointerEvents: 'none' },
});

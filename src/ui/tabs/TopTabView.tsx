import { useEffect, useEffectEvent, useState } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { TabView, type SceneRendererProps, type TabViewProps } from 'react-native-tab-view';

import { isWeb } from '@/core/config/platformFlags';
import { useScreenSize } from '@/ui/layout/useScreenSize';

import { TopTabBar, type TabBarLook, type TabRoute } from './TopTabBar';

type Props<Route extends TabRoute> = TabBarLook & {
  routes: readonly Route[];
  renderScene: TabViewProps<Route>['renderScene'];
  currentIndex: number;
  onIndexChange: (index: number) => void;
  swipeEnabled?: boolean;
  style?: StyleProp<ViewStyle>;
};

type PlainProps<Route extends TabRoute> = Omit<
  Props<Route>,
  'isSearch' | 'searchFn' | 'isBoldInFocus' | 'noBorder'
>;

export const PlainTopTabView = <Route extends TabRoute>(props: PlainProps<Route>) => (
  <TopTabView {...props} noBorder={false} />
);

/** Pages under a row of text tabs. The screen keeps the index and hands it back. */
export function TopTabView<Route extends TabRoute>({
  routes,
  renderScene,
  currentIndex,
  onIndexChange,
  swipeEnabled,
  style,
  ...look
}: Props<Route>) {
  const screenSize = useScreenSize();
  const [swipedFrom, setSwipedFrom] = useState<number>();
  const [isDragged, setIsDragged] = useState(false);

  function startSwipe(): void {
    setIsDragged(true);
    setSwipedFrom(undefined);
  }

  function endSwipe(): void {
    setIsDragged(false);
    setSwipedFrom(currentIndex);
  }

  return (
    <TabView
      navigationState={{ index: currentIndex, routes: [...routes] }}
      onIndexChange={onIndexChange}
      swipeEnabled={swipeEnabled}
      initialLayout={screenSize}
      style={style}
      onSwipeStart={isWeb ? startSwipe : undefined}
      onSwipeEnd={isWeb ? endSwipe : undefined}
      onTabSelect={() => setSwipedFrom(undefined)}
      renderTabBar={({ position, jumpTo }) => (
        <>
          <TopTabBar
            {...look}
            routes={routes}
            currentIndex={currentIndex}
            position={position}
            jumpTo={jumpTo}
          />
          {swipedFrom === currentIndex && (
            <SwipeArrival position={position} from={swipedFrom} onArrive={onIndexChange} />
          )}
        </>
      )}
      renderScene={(scene) => (
        // The keyboard's focus would drag a hidden page into view.
        <View
          style={[styles.page, isDragged && styles.dragged]}
          {...(isWeb && { inert: scene.route.key !== routes[currentIndex]?.key })}
        >
          {renderScene(scene)}
        </View>
      )}
    />
  );
}

type ArrivalProps = Pick<SceneRendererProps, 'position'> & {
  from: number;
  onArrive: (index: number) => void;
};

/** The browser's pager tells of a swipe only when its spring is at rest, a second after the new page looks in place. */
function SwipeArrival({ position, from, onArrive }: ArrivalProps) {
  const arrive = useEffectEvent(onArrive);
  useEffect(() => {
    const listener = position.addListener(({ value }) => {
      const index = Math.round(value);
      if (index === from || Math.abs(value - index) > 0.1) return;
      position.removeListener(listener);
      arrive(index);
    });
    return () => position.removeListener(listener);
  }, [position, from]);
  return null;
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  // A mouse that lets go of the page would click what it has held it by.
  dragged: { pointerEvents: 'none' },
});

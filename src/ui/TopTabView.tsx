import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { TabBar, TabView, type TabViewProps } from 'react-native-tab-view';

import { Colors, FontFamily } from '@/core/theme';

import { SearchButton } from './SearchButton';
import { TypographyBase } from './Typography';
import { useScreenSize } from './useScreenSize';

/** The search button with the space around it. */
const SEARCH_WIDTH = 60;

type TabRoute = { key: string; title: string };

type PlainProps<Route extends TabRoute> = {
  routes: readonly Route[];
  renderScene: TabViewProps<Route>['renderScene'];
  currentIndex: number;
  onIndexChange: (index: number) => void;
  swipeEnabled?: boolean;
  /** Tabs as wide as their labels in a bar that scrolls; otherwise they share its width. */
  scrollable?: boolean;
  fontSize?: 'small';
  /** Height of the small bar. */
  tabHeight?: number;
  /** A bar with the screen's margins at both sides. */
  isPadding?: boolean;
  isBlueIndicator?: boolean;
  style?: StyleProp<ViewStyle>;
};

type Props<Route extends TabRoute> = PlainProps<Route> & {
  isSearch?: boolean;
  searchFn?: () => void;
  isBoldInFocus?: boolean;
  noBorder?: boolean;
};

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
  scrollable = false,
  fontSize,
  tabHeight = 40,
  isPadding = false,
  isBlueIndicator,
  style,
  isSearch,
  searchFn,
  isBoldInFocus,
  noBorder = true,
}: Props<Route>) {
  const screenSize = useScreenSize();
  const { width } = useScreenSize(isPadding);
  const isSmall = fontSize === 'small';
  const accent = isBlueIndicator ? Colors.primary.blue_kavrin : Colors.primary.red_kavrin;

  return (
    <TabView
      navigationState={{ index: currentIndex, routes: [...routes] }}
      renderScene={renderScene}
      onIndexChange={onIndexChange}
      swipeEnabled={swipeEnabled}
      initialLayout={screenSize}
      style={style}
      commonOptions={{
        label: ({ labelText, focused }) => (
          <TypographyBase
            numberOfLines={1}
            color={focused ? accent : Colors.base.grey400}
            style={[
              styles.label,
              isSmall && styles.smallLabel,
              focused && styles.focusedLabel,
              focused && isBoldInFocus && styles.boldLabel,
            ]}
          >
            {labelText}
          </TypographyBase>
        ),
      }}
      renderTabBar={(bar) => (
        <View style={styles.barArea}>
          <TabBar
            {...bar}
            scrollEnabled={scrollable}
            style={[styles.bar, { width }, isSmall && { height: tabHeight }, !noBorder && styles.border]}
            tabStyle={[
              scrollable ? styles.fittedTab : styles.sharedTab,
              isSmall && [styles.smallTab, { minHeight: tabHeight - 1 }],
            ]}
            contentContainerStyle={scrollable && isSearch && styles.besideSearch}
            indicatorStyle={{ height: 2, backgroundColor: accent }}
          />
          {isSearch && scrollable && <View style={styles.searchGround} />}
          {isSearch && <SearchButton onPress={searchFn} />}
        </View>
      )}
    />
  );
}

const styles = StyleSheet.create({
  barArea: { zIndex: 1, backgroundColor: Colors.base.white },
  bar: {
    alignSelf: 'center',
    backgroundColor: Colors.base.white,
    elevation: 0,
    shadowOpacity: 0,
    boxShadow: 'none',
  },
  border: { borderBottomWidth: 1, borderBottomColor: Colors.base.grey150 },
  fittedTab: { width: 'auto' },
  sharedTab: { paddingHorizontal: 0 },
  smallTab: { paddingVertical: 0 },
  // Tabs scroll under the search button. This space lets the last one come out from there.
  besideSearch: { paddingRight: SEARCH_WIDTH },
  searchGround: {
    position: 'absolute',
    top: 0,
    bottom: 1,
    right: 0,
    width: SEARCH_WIDTH,
    zIndex: 1,
    backgroundColor: Colors.base.white,
  },
  label: { fontFamily: FontFamily.regular, fontSize: 16, letterSpacing: -0.5, textAlign: 'center' },
  smallLabel: { fontSize: 13, paddingBottom: 10 },
  // It is drawn over the regular label, whose width is too small for bold text.
  focusedLabel: { marginHorizontal: -8, maxWidth: '200%' },
  boldLabel: { fontFamily: FontFamily.bold },
});

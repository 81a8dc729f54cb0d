import { useEffect, useRef, useState } from 'react';
import { Animated, Pressable, ScrollView, StyleSheet, View, type ScrollViewInstance } from 'react-native';

import { isWeb } from '@/core/config/platformFlags';
import { Colors, FontFamily } from '@/core/theme';
import { SearchButton } from '@/ui/buttons/SearchButton';
import { useIsNarrow } from '@/ui/layout/useIsNarrow';
import { useScreenSize } from '@/ui/layout/useScreenSize';
import { TypographyBase } from '@/ui/text/Typography';

import type { PagerControls, TabRoute } from './types';

/** The width of the search button and the space around it. */
const SEARCH_WIDTH = 60;
/**
 * The width of the line under the selected tab before it is scaled to the tab. The native driver of phones can
 * animate a scale, but not a width.
 */
const INDICATOR_WIDTH = 100;

export type TabBarOptions = {
  /** Makes each tab as wide as its label, and the bar scrollable. Otherwise all tabs have the same width. */
  scrollable?: boolean;
  fontSize?: 'small';
  /** The height of a bar with `fontSize="small"`. It has no effect on others. */
  tabHeight?: number;
  /** Leaves the screen's margins free at both sides. */
  isPadding?: boolean;
  /** Blue instead of red, for the indicator and the label of the selected tab. */
  isBlueIndicator?: boolean;
  /** Shows a search button at the right end of the bar. */
  isSearch?: boolean;
  searchFn?: () => void;
  /** The label of the selected tab is bold. */
  isBoldInFocus?: boolean;
  noBorder?: boolean;
};

type Props = TabBarOptions & PagerControls & { routes: readonly TabRoute[]; currentIndex: number };

/** In points. The centre is measured from the left end of the bar. */
type TabSpan = { width: number; centre: number };

/** The row of text tabs of `TopTabView`. The line under the selected tab moves together with the pages. */
export function TopTabBar({
  routes,
  currentIndex,
  position,
  jumpTo,
  scrollable = false,
  fontSize,
  tabHeight = 40,
  isPadding = false,
  isBlueIndicator,
  isSearch,
  searchFn,
  isBoldInFocus,
  noBorder = true,
}: Props) {
  const { width } = useScreenSize(isPadding);
  const scrollView = useRef<ScrollViewInstance>(null);
  const [measuredWidths, setMeasuredWidths] = useState<Record<string, number>>({});
  const isSmall = fontSize === 'small';
  // If the user has enlarged the page in a browser, the labels don't fit into tabs of the same width.
  const isAsWideAsLabel = useIsNarrow() || scrollable;
  const accent = isBlueIndicator ? Colors.primary.blue_kavrin : Colors.primary.red_kavrin;
  const tabWidths = routes.map(({ key }) =>
    isAsWideAsLabel ? (measuredWidths[key] ?? 0) : width / routes.length,
  );
  const spans = getTabSpans(tabWidths);

  const visibleWidth = isSearch ? width - SEARCH_WIDTH : width;
  /** With this scroll position, the selected tab is in the middle of the bar. */
  const centredOffset = Math.max(0, (spans[currentIndex]?.centre ?? 0) - visibleWidth / 2);
  useEffect(() => {
    if (isAsWideAsLabel) scrollView.current?.scrollTo({ x: centredOffset });
  }, [isAsWideAsLabel, centredOffset]);

  return (
    <View style={styles.area}>
      <View style={[styles.bar, { width }, isSmall && { height: tabHeight }, !noBorder && styles.border]}>
        <ScrollView
          ref={scrollView}
          horizontal
          role="tablist"
          // In a browser, `false` would also prevent the user from scrolling the page with a finger on the tab bar.
          scrollEnabled={isAsWideAsLabel || isWeb}
          showsHorizontalScrollIndicator={false}
          keyboardShouldPersistTaps="handled"
          contentContainerStyle={[
            isAsWideAsLabel ? { minWidth: width } : { width },
            scrollable && isSearch && styles.besideSearch,
          ]}
        >
          {routes.map(({ key, title }, index) => {
            const isFocused = index === currentIndex;
            return (
              <Pressable
                key={key}
                role="tab"
                aria-selected={isFocused}
                style={[
                  styles.tab,
                  isSmall ? styles.smallTab : styles.tallTab,
                  isAsWideAsLabel ? styles.fittedTab : styles.equalTab,
                  isAsWideAsLabel && !scrollable && styles.growingTab,
                ]}
                onLayout={({ nativeEvent: { layout } }) =>
                  setMeasuredWidths((widths) => ({ ...widths, [key]: layout.width }))
                }
                onPress={() => jumpTo(key)}
              >
                <TypographyBase
                  numberOfLines={title.split('\n').length}
                  color={isFocused ? accent : Colors.base.grey400}
                  style={[
                    styles.label,
                    isSmall && styles.smallLabel,
                    isFocused && isBoldInFocus && styles.boldLabel,
                  ]}
                >
                  {title}
                </TypographyBase>
              </Pressable>
            );
          })}
          <Indicator position={position} spans={spans} color={accent} />
        </ScrollView>
      </View>
      {isSearch && scrollable && <View style={styles.searchGround} />}
      {isSearch && <SearchButton onPress={searchFn} />}
    </View>
  );
}

/** Returns the position of each tab in the bar. The tabs stand side by side, and have the given widths. */
const getTabSpans = (widths: number[]): TabSpan[] =>
  widths.map((width, index) => ({
    width,
    // The widths of all previous tabs, and half of the tab's own width.
    centre: widths.slice(0, index).reduce((sum, previousWidth) => sum + previousWidth, width / 2),
  }));

/** The line under the selected tab. `position` is an animated tab index, and has decimals while the pages move. */
function Indicator({
  position,
  spans,
  color,
}: Pick<Props, 'position'> & { spans: TabSpan[]; color: string }) {
  if (spans.length === 0) return null;
  // An interpolation needs at least two values, but there may be only one tab. So the last tab is repeated.
  const stops = [...spans, spans.at(-1)!];
  /** Returns an animated value: that of the selected tab, or one between two tabs while the pages move. */
  const interpolateBetweenTabs = (getValue: (span: TabSpan) => number) =>
    position.interpolate({
      inputRange: stops.map((_, index) => index),
      outputRange: stops.map(getValue),
      extrapolate: 'clamp',
    });
  const transform = [
    { translateX: interpolateBetweenTabs(({ centre }) => centre - INDICATOR_WIDTH / 2) },
    { scaleX: interpolateBetweenTabs(({ width }) => width / INDICATOR_WIDTH) },
  ];
  return <Animated.View style={[styles.indicator, { backgroundColor: color, transform }]} />;
}

const styles = StyleSheet.create({
  area: { zIndex: 1, backgroundColor: Colors.base.white },
  bar: { alignSelf: 'center' },
  border: { borderBottomWidth: 1, borderBottomColor: Colors.base.grey150 },
  tab: { alignItems: 'center', justifyContent: 'center' },
  // The label has the same padding below, so this centres it.
  smallTab: { paddingTop: 10 },
  tallTab: { minHeight: 48 },
  fittedTab: { paddingHorizontal: 10 },
  growingTab: { flexGrow: 1 },
  equalTab: { flex: 1 },
  label: { fontFamily: FontFamily.regular, fontSize: 16, letterSpacing: -0.5, textAlign: 'center' },
  smallLabel: { fontSize: 13, paddingBottom: 10 },
  boldLabel: { fontFamily: FontFamily.bold },
  indicator: { position: 'absolute', left: 0, bottom: 0, width: INDICATOR_WIDTH, height: 2 },
  // The search button covers the right end of the bar. With this padding, it doesn't cover the last tab at the end.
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
});

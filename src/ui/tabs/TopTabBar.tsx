import { useEffect, useRef, useState } from 'react';
import { Animated, Pressable, ScrollView, StyleSheet, View, type ScrollViewInstance } from 'react-native';

import { isWeb } from '@/core/config/platformFlags';
import { Colors, FontFamily } from '@/core/theme';
import { SearchButton } from '@/ui/buttons/SearchButton';
import { useIsNarrow } from '@/ui/layout/useIsNarrow';
import { useScreenSize } from '@/ui/layout/useScreenSize';
import { TypographyBase } from '@/ui/text/Typography';

import type { PagerControls, TabRoute } from './types';

/** The search button with the space around it. */
const SEARCH_WIDTH = 60;
/** Phones animate transforms by themselves, but no widths: the indicator has this one and is stretched. */
const INDICATOR_WIDTH = 100;

export type TabBarLook = {
  /** Tabs as wide as their labels in a bar that scrolls; otherwise they share its width. */
  scrollable?: boolean;
  fontSize?: 'small';
  /** Height of the small bar. */
  tabHeight?: number;
  /** A bar with the screen's margins at both sides. */
  isPadding?: boolean;
  isBlueIndicator?: boolean;
  isSearch?: boolean;
  searchFn?: () => void;
  isBoldInFocus?: boolean;
  noBorder?: boolean;
};

type Props = TabBarLook & PagerControls & { routes: readonly TabRoute[]; currentIndex: number };

type Span = { width: number; centre: number };

/** The row of text tabs, with an indicator that follows the pages. */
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
  const row = useRef<ScrollViewInstance>(null);
  const [fittedWidths, setFittedWidths] = useState<Record<string, number>>({});
  const isSmall = fontSize === 'small';
  const isNarrow = useIsNarrow();
  // On an enlarged page the labels would not fit into equal shares.
  const isFitted = scrollable || isNarrow;
  const accent = isBlueIndicator ? Colors.primary.blue_kavrin : Colors.primary.red_kavrin;
  const spans = spansOf(
    routes.map(({ key }) => (isFitted ? (fittedWidths[key] ?? 0) : width / routes.length)),
  );

  const visibleWidth = isSearch ? width - SEARCH_WIDTH : width;
  const centredOffset = Math.max(0, (spans[currentIndex]?.centre ?? 0) - visibleWidth / 2);
  useEffect(() => {
    if (isFitted) row.current?.scrollTo({ x: centredOffset });
  }, [isFitted, centredOffset]);

  return (
    <View style={styles.area}>
      <View style={[styles.bar, { width }, isSmall && { height: tabHeight }, !noBorder && styles.border]}>
        <ScrollView
          ref={row}
          horizontal
          role="tablist"
          // In a browser, a finger that sets out on a strip that may not scroll could not scroll the page either.
          scrollEnabled={isFitted || isWeb}
          showsHorizontalScrollIndicator={false}
          keyboardShouldPersistTaps="handled"
          contentContainerStyle={[
            isFitted ? { minWidth: width } : { width },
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
                  isFitted ? styles.fittedTab : styles.sharedTab,
                  isFitted && !scrollable && styles.growingTab,
                ]}
                onLayout={({ nativeEvent: { layout } }) =>
                  setFittedWidths((widths) => ({ ...widths, [key]: layout.width }))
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

const spansOf = (widths: number[]): Span[] =>
  widths.map((width, index) => ({
    width,
    centre: widths.slice(0, index).reduce((left, other) => left + other, width / 2),
  }));

function Indicator({ position, spans, color }: Pick<Props, 'position'> & { spans: Span[]; color: string }) {
  if (spans.length === 0) return null;
  // An interpolation needs two stops, even under a single tab.
  const stops = [...spans, ...spans.slice(-1)];
  const follow = (valueOf: (span: Span) => number) =>
    position.interpolate({
      inputRange: stops.map((_, index) => index),
      outputRange: stops.map(valueOf),
      extrapolate: 'clamp',
    });
  const transform = [
    { translateX: follow(({ centre }) => centre - INDICATOR_WIDTH / 2) },
    { scaleX: follow(({ width }) => width / INDICATOR_WIDTH) },
  ];
  return <Animated.View style={[styles.indicator, { backgroundColor: color, transform }]} />;
}

const styles = StyleSheet.create({
  area: { zIndex: 1, backgroundColor: Colors.base.white },
  bar: { alignSelf: 'center' },
  border: { borderBottomWidth: 1, borderBottomColor: Colors.base.grey150 },
  tab: { alignItems: 'center', justifyContent: 'center' },
  // The same space as under the label, which then stands in the middle of the bar.
  smallTab: { paddingTop: 10 },
  tallTab: { minHeight: 48 },
  fittedTab: { paddingHorizontal: 10 },
  growingTab: { flexGrow: 1 },
  sharedTab: { flex: 1 },
  label: { fontFamily: FontFamily.regular, fontSize: 16, letterSpacing: -0.5, textAlign: 'center' },
  smallLabel: { fontSize: 13, paddingBottom: 10 },
  boldLabel: { fontFamily: FontFamily.bold },
  indicator: { position: 'absolute', left: 0, bottom: 0, width: INDICATOR_WIDTH, height: 2 },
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
});

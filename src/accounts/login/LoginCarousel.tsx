/*
 * Shows a fixed picture of a car, swipeable pages over it and a row of dots. Scrolling sets
 * `currentIndex`, which tells the pages when to start their animations and marks the current dot.
 * With an empty list of pages, only the car remains.
 */
import { useRef, useState } from 'react';
import { ScrollView, StyleSheet, View, type ScrollViewInstance } from 'react-native';

import { DEFAULT_IMAGE_URL } from '@/core/config/constants';
import { CachedImage } from '@/ui/pictures/images';

import { LoginCarouselPage, type PageNumber } from './LoginCarouselPage';

/**
 * `num` selects the animation and the title picture of the page. `title` is just the React key, so
 * it must be unique, but the user never sees it.
 */
type Page = { num: PageNumber; title: string };

/**
 * The order matters: a page must stand at the index `num` - 1, because the animations of pages 1
 * and 2 compare `currentIndex` with the fixed values 0 and 1.
 */
export const ONBOARDING_PAGES: readonly Page[] = [
  { num: 1, title: 'graph' },
  { num: 2, title: 'cashback' },
  { num: 3, title: 'discount' },
];

type Props = { pages: readonly Page[]; pageWidth: number };

/** Pages that introduce the service. When the user swipes to another page, the picture of the car stays in place. */
export function LoginCarousel({ pages, pageWidth }: Props) {
  // The offset is rounded to the nearest page, so the index changes halfway. With pages 350 wide,
  // an offset of 171 still gives 0, and 179 gives 1.
  const [currentIndex, setCurrentIndex] = useState(0);
  // Needed to correct the offset when the width changes. On the third page, 350 wide, the offset
  // is 700; at a width of 600 the same page starts at 1200.
  const scrollView = useRef<ScrollViewInstance>(null);
  // The car comes before the `ScrollView` and outside it, so the pages are painted over it and
  // swipes don't move it.
  return (
    <View style={[styles.carousel, { width: pageWidth }]}>
      <CachedImage
        source={{ uri: `${DEFAULT_IMAGE_URL}login/bmw_car.png` }}
        resizeMode="contain"
        style={styles.car}
      />
      {pages.length > 0 && (
        <>
          <ScrollView
            ref={scrollView}
            testID="onboarding"
            horizontal
            snapToInterval={pageWidth}
            snapToAlignment="start"
            disableIntervalMomentum
            decelerationRate="fast"
            showsHorizontalScrollIndicator={false}
            // When the user opens a foldable phone, the pages get wider. Scroll to the current page again.
            onContentSizeChange={() =>
              scrollView.current?.scrollTo({ x: currentIndex * pageWidth, animated: false })
            }
            scrollEventThrottle={16}
            onScroll={({ nativeEvent }) =>
              setCurrentIndex(Math.round(nativeEvent.contentOffset.x / pageWidth))
            }
          >
            {pages.map(({ num, title }) => (
              <LoginCarouselPage key={title} num={num} width={pageWidth} currentIndex={currentIndex} />
            ))}
          </ScrollView>
          <View
            accessible
            role="img"
            aria-label={`${pages.length}장 중 ${currentIndex + 1}번째`}
            style={styles.dots}
          >
            {pages.map(({ title }, index) => (
              <View key={title} style={[styles.dot, index === currentIndex && styles.currentDot]} />
            ))}
          </View>
        </>
      )}
    </View>
  );
}

/**
 * Used twice: as the position of the car, and for the carousel's minimum height of 104 + 42 = 146.
 * An absolutely positioned picture adds no height itself, so without pages the carousel would
 * otherwise collapse.
 */
const CAR = { width: 207, height: 104, bottom: 42 };

const styles = StyleSheet.create({
  carousel: { minHeight: CAR.height + CAR.bottom },
  car: { position: 'absolute', alignSelf: 'center', ...CAR, maxWidth: '100%' },
  dots: { marginTop: 20, marginBottom: 18, flexDirection: 'row', justifyContent: 'center' },
  dot: { width: 6, height: 6, marginHorizontal: 4, borderRadius: 3, backgroundColor: '#dfdfdf' },
  currentDot: { backgroundColor: '#262626' },
});

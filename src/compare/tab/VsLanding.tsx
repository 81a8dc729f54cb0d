/*
 * Shows a scrollable page of pictures with a button near the top and the same button in a bar at
 * the bottom edge. The scroll position feeds one animated value, and the vertical shift of the bar
 * is derived from it, so scrolling moves the bar without rendering the component again. Both
 * buttons call the same callback, and the parent decides what it does.
 */
import { useState } from 'react';
import { Animated, StyleSheet, View } from 'react-native';

import { DEFAULT_IMAGE_URL } from '@/core/config/constants';
import { isWeb } from '@/core/config/platformFlags';
import { Colors } from '@/core/theme';
import { EventButton } from '@/ui/buttons/EventButton';
import { Icon } from '@/ui/icons/Icon';
import { clipOverflow } from '@/ui/layout/clipped';
import { verticalGradient } from '@/ui/layout/gradient';
import { useShrinkToFit } from '@/ui/layout/useIsNarrow';
import { CachedImage } from '@/ui/pictures/images';
import { Typography } from '@/ui/text/Typography';

/**
 * Used as the height of the button in the bar, as the distance that the bar slides, and as the
 * padding below the last picture. The three must agree, or the bar would stick out while hidden or
 * cover the end of the content. At a scroll offset of 400 the shift is 58, at 430 it is 29, and
 * from 460 on it is 0.
 */
const BAR_HEIGHT = 58;

const Headline = isWeb ? Typography.H20 : Typography.H24;

/** Explains the comparison with pictures. The buttons open the picker for the first car. */
export function VsLanding({ handleCarComparisonOneToggle }: { handleCarComparisonOneToggle: () => void }) {
  // The state only keeps the same `Animated.Value` across renders, so it needs no setter. A new
  // value in each render would lose the scroll position.
  const [scrollY] = useState(() => new Animated.Value(0));
  const onScroll = Animated.event([{ nativeEvent: { contentOffset: { y: scrollY } } }], {
    useNativeDriver: !isWeb,
  });
  // The bar at the bottom slides in when the button at the top scrolls out of view.
  const translateY = scrollY.interpolate({
    inputRange: [400, 460],
    outputRange: [BAR_HEIGHT, 0],
    extrapolate: 'clamp',
  });

  return (
    <View style={styles.screen}>
      <Animated.ScrollView
        contentContainerStyle={styles.content}
        scrollEventThrottle={16}
        onScroll={onScroll}
      >
        <View style={styles.top}>
          <PromotionPicture number={1} height={423} />
          <View style={styles.invitation}>
            <Headline accessibilityRole="header" style={styles.headline}>
              {'순식간에 최종 결정!\nVS차량비교'}
            </Headline>
            <EventButton style={[styles.action, styles.button]} onPress={handleCarComparisonOneToggle}>
              <CallToAction />
            </EventButton>
            <Icon name="arrow_down" color={Colors.base.grey500} />
          </View>
        </View>
        <PromotionPicture number={2} height={590} label="실제 크기를 겹쳐서 한눈에 비교해요" />
        <View style={styles.shaded}>
          <PromotionPicture number={3} height={560} label="찻값부터 유지비까지 나란히 따져봐요" />
        </View>
        <PromotionPicture number={4} height={590} label="있는 옵션, 없는 옵션 꼼꼼히 확인해요" />
      </Animated.ScrollView>
      <Animated.View testID="floating-bar" style={[styles.bar, { transform: [{ translateY }] }]}>
        {/* If the button of the hidden bar got the focus, the browser would scroll the bar into view. */}
        <EventButton
          focusable={!isWeb}
          style={[styles.action, styles.barButton]}
          onPress={handleCarComparisonOneToggle}
        >
          <CallToAction />
        </EventButton>
      </Animated.View>
    </View>
  );
}

const CallToAction = () => (
  <Typography.L16 isBold color={Colors.base.white}>
    비교할 차량 선택하기
  </Typography.L16>
);

/** A picture that explains the comparison. Without a label, it is only a background. */
function PromotionPicture({ number, height, label }: { number: number; height: number; label?: string }) {
  // A hook can't be called conditionally, so it runs for every picture, but its style is applied
  // only to pictures with a label. The background picture keeps its fixed height.
  const shrunk = useShrinkToFit();
  return (
    <CachedImage
      source={{ uri: `${DEFAULT_IMAGE_URL}image/car-comparison/car-comparison${number}.png` }}
      accessibilityLabel={label}
      resizeMode="contain"
      style={[{ width: '100%', height }, label !== undefined && shrunk]}
    />
  );
}

/**
 * `invitation` lies over the first picture, 228 below the top of a block that is 423 high. It is
 * positioned absolutely, so it adds no height to the block, and a change to the height of that
 * picture also needs a look at this offset.
 */
const styles = StyleSheet.create({
  screen: { ...clipOverflow, flex: 1, backgroundColor: Colors.base.white },
  content: { paddingBottom: BAR_HEIGHT },
  top: verticalGradient('rgba(255, 255, 255, 0)', 'rgba(234, 241, 244, 1)'),
  invitation: { position: 'absolute', top: 228, left: 0, right: 0, alignItems: 'center' },
  headline: { textAlign: 'center' },
  action: { alignItems: 'center', justifyContent: 'center', backgroundColor: Colors.primary.red_kavrin },
  button: {
    width: 240,
    maxWidth: '90%',
    height: isWeb ? 44 : 54,
    marginTop: 25,
    marginBottom: 9,
    borderRadius: 4,
  },
  shaded: { backgroundColor: '#F9F9F9' },
  bar: { position: 'absolute', left: 0, right: 0, bottom: 0 },
  barButton: { height: BAR_HEIGHT },
});

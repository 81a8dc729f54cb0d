import { useEffect, useRef, type ReactNode, type RefObject } from 'react';
import { ScrollView, StyleSheet, View, type ScrollViewInstance } from 'react-native';

import { logAction } from '@/core/analytics/logAction';
import { isWeb } from '@/core/config/platformFlags';
import { useIsScreenFocused } from '@/core/navigation/useIsScreenFocused';
import { getMemberKey } from '@/core/session/authSlice';
import { useIsLoggedIn } from '@/core/session/useIsLoggedIn';
import { useAppSelector } from '@/core/state/store';
import { Colors } from '@/core/theme';
import { setScrollToTop } from '@/core/utils';
import { clipOverflow } from '@/ui/layout/clipped';
import { useScrollDirection } from '@/ui/scroll/scrollHooks';
import { ScrollTopButton } from '@/ui/scroll/ScrollTopButton';

import { HomeTopBar, TOP_BAR_HEIGHT } from './HomeTopBar';
import { SignUpBanner } from './SignUpBanner';

/** The frame of the home: what stands still, around the page that scrolls. */
export function RecommendScreenTemplate({ children }: { children: ReactNode }) {
  const isLoggedIn = useIsLoggedIn();
  const signUpImage = useAppSelector((state) => state.orvik.variable.home?.banner?.signUp?.image);
  const hasBanner = !!signUpImage && !isWeb && !isLoggedIn;
  const page = useRef<ScrollViewInstance>(null);
  const { direction, onScroll } = useScrollDirection();
  useScrollToTopOnMemberChange(page);

  function scrollToTop(): void {
    setScrollToTop(page);
    logAction('home_floating_click', '맨위로');
  }

  return (
    <View style={styles.frame}>
      {hasBanner && <SignUpBanner image={signUpImage} />}
      <HomeTopBar isHasTopBanner={hasBanner} />
      <ScrollView
        ref={page}
        testID="home-page"
        onScroll={onScroll}
        scrollEventThrottle={16}
        showsVerticalScrollIndicator={!isWeb}
        contentContainerStyle={styles.page}
      >
        {children}
      </ScrollView>
      <ScrollTopButton isShown={direction === 'down'} bottom={20} onPress={scrollToTop} />
    </View>
  );
}

/** Whoever signs in or out starts at the top of the page. */
function useScrollToTopOnMemberChange(page: RefObject<ScrollViewInstance | null>): void {
  const member = useAppSelector((state) => getMemberKey(state.auth));
  const isFocused = useIsScreenFocused();
  const seenBy = useRef<typeof member>(undefined);

  useEffect(() => {
    if (seenBy.current === member) return;
    page.current?.scrollTo({ y: 0, animated: false });
    // A browser does not scroll a hidden tab: it is asked again when the home is back.
    seenBy.current = isFocused ? member : undefined;
  }, [member, isFocused, page]);
}

const styles = StyleSheet.create({
  // The to-top button waits beyond the lower edge.
  frame: { ...clipOverflow, flex: 1, backgroundColor: Colors.base.white },
  page: { paddingTop: TOP_BAR_HEIGHT },
});

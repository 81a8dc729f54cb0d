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

/** The layout of the home screen: a scrolling page, and around it the banner, the top bar and the button to the top. */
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
      {/* Shown while the user scrolls back to the top: the content then moves down. */}
      <ScrollTopButton isShown={direction === 'down'} bottom={20} onPress={scrollToTop} />
    </View>
  );
}

/** Scrolls the page to its top when the user has signed in or out. */
function useScrollToTopOnMemberChange(page: RefObject<ScrollViewInstance | null>): void {
  const member = useAppSelector((state) => getMemberKey(state.auth));
  const isFocused = useIsScreenFocused();
  const memberAtLastScroll = useRef<typeof member>(undefined);

  useEffect(() => {
    if (memberAtLastScroll.current === member) return;
    page.current?.scrollTo({ y: 0, animated: false });
    // Browsers don't scroll a page while another screen covers it. So store `undefined` then: when the home screen is
    // focused, this effect scrolls once more.
    memberAtLastScroll.current = isFocused ? member : undefined;
  }, [member, isFocused, page]);
}

const styles = StyleSheet.create({
  // The hidden button to the top stands below the lower edge of the screen. Clipping makes it invisible.
  frame: { ...clipOverflow, flex: 1, backgroundColor: Colors.base.white },
  page: { paddingTop: TOP_BAR_HEIGHT },
});

import { useRef, useState, type ReactElement, type RefObject } from 'react';
import {
  ScrollView,
  StyleSheet,
  type NativeScrollEvent,
  type NativeSyntheticEvent,
  type RefreshControlProps,
  type ScrollViewInstance,
  type ScrollViewProps,
} from 'react-native';

import { isWeb } from '@/core/config/platformFlags';
import { Colors } from '@/core/theme';
import { setScrollToTop } from '@/core/utils';

import { ScrollTopButton } from './ScrollTopButton';

type Props = ScrollViewProps & {
  scrollRef?: RefObject<ScrollViewInstance | null>;
  /** Returns a `PullToRefresh` if the user can refresh the screen. */
  refreshComponent?: () => ReactElement<RefreshControlProps> | undefined;
  /** Called when the user presses the button. By default, the button scrolls to the top. */
  onScrollToTopPress?: () => void;
  /** Moves the button up, so that it covers nothing at the bottom of the car comparison. */
  isFromVS?: boolean;
  /** Has no effect. */
  isFooterShow?: boolean;
};

/** A scroll view with a button that scrolls back to the top. The button is visible while the user scrolls up. */
export function ScrollToTopScrollView({
  children,
  scrollRef,
  bounces = true,
  refreshComponent,
  onScrollToTopPress,
  isFromVS = false,
  isFooterShow: _,
  onScroll,
  style,
  contentContainerStyle,
  ...rest
}: Props) {
  const ownRef = useRef<ScrollViewInstance>(null);
  const view = scrollRef ?? ownRef;
  /** The scroll position at which the direction was last updated. */
  const lastOffset = useRef(0);
  /** The direction in which the user scrolls. At the top it is always 'down', so that the button is hidden. */
  const [direction, setDirection] = useState<'up' | 'down'>('down');

  /** Finds out in which direction the user scrolls. Short movements don't change the direction. */
  function handleScroll(event: NativeSyntheticEvent<NativeScrollEvent>): void {
    onScroll?.(event);
    const { y } = event.nativeEvent.contentOffset;
    const minDistance = bounces ? 100 : 10;
    const isAtTop = y <= minDistance;
    if (isAtTop) {
      setDirection('down');
      lastOffset.current = 0;
    } else if (Math.abs(y - lastOffset.current) >= minDistance) {
      setDirection(y > lastOffset.current ? 'down' : 'up');
      lastOffset.current = y;
    }
  }

  return (
    <>
      <ScrollView
        {...rest}
        ref={view}
        bounces={bounces}
        refreshControl={refreshComponent?.()}
        scrollEventThrottle={16}
        onScroll={handleScroll}
        style={[styles.view, style]}
        contentContainerStyle={[styles.content, contentContainerStyle]}
      >
        {children}
      </ScrollView>
      <ScrollTopButton
        isShown={direction === 'up'}
        bottom={isFromVS ? 40 : 16}
        onPress={onScrollToTopPress ?? (() => setScrollToTop(view))}
      />
    </>
  );
}

const styles = StyleSheet.create({
  view: { height: '100%', backgroundColor: Colors.base.white },
  content: { paddingBottom: isWeb ? 0 : 48 },
});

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
  refreshComponent?: () => ReactElement<RefreshControlProps> | undefined;
  onScrollToTopPress?: () => void;
  /** Lifts the button over what stands at the bottom of the comparison result. */
  isFromVS?: boolean;
  /** Has no effect. */
  isFooterShow?: boolean;
};

/** A scroll view whose to-top button shows when the reader turns back. */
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
  const reference = useRef(0);
  /** Where the reader is heading. The button shows on the way up. */
  const [direction, setDirection] = useState<'up' | 'down'>('down');

  function handleScroll(event: NativeSyntheticEvent<NativeScrollEvent>): void {
    onScroll?.(event);
    const { y } = event.nativeEvent.contentOffset;
    const threshold = bounces ? 100 : 10;
    if (y <= threshold) {
      setDirection('down');
      reference.current = 0;
    } else if (Math.abs(y - reference.current) >= threshold) {
      setDirection(y > reference.current ? 'down' : 'up');
      reference.current = y;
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

import {
  createContext,
  use,
  useEffect,
  useEffectEvent,
  useId,
  useRef,
  useState,
  type ReactNode,
  type Ref,
} from 'react';
import { Animated, Easing, Pressable, StyleSheet, useWindowDimensions, View } from 'react-native';

import { isWeb } from '@/core/config/platformFlags';
import { useIsScreenFocused } from '@/core/navigation/useIsScreenFocused';
import { OverlayLayer } from '@/ui/overlays/OverlayLayer';

import { useFullWidthStyle } from './useFullWidthStyle';
import { useScrollLock } from './useScrollLock';

type ModalLayerProps = {
  isShow: boolean;
  /** How dark the backdrop is, from 0 to 1. */
  opacity?: number;
  onBackdropPress?: () => void;
  /** Called for the back key, the Escape key and the closing gesture of screen readers. Default: `onBackdropPress`. */
  onRequestClose?: () => void;
  /** Called once after each closing, as soon as the modal is no longer visible. */
  onHidden?: () => void;
  /** `slide` moves a sheet in from the lower edge of the screen. `fade` is for a modal in the middle. */
  animation?: 'slide' | 'fade';
  /** Milliseconds of the opening animation, and also of the closing animation. */
  duration?: number;
  /** The name of a modal without a title, for screen readers. */
  accessibilityLabel?: string;
  children: ReactNode;
};

const TitleIdContext = createContext<string | undefined>(undefined);

/** Returns the ID for the title inside a modal. Screen readers use the text with this ID as the name of the modal. */
export const useModalTitleId = () => use(TitleIdContext);

/** Goes back to the previous step of a modal that has several steps. Null on the first step. */
export type ModalBackHandler = (() => void) | null;

/**
 * For the content of a modal with several steps. It stores its `ModalBackHandler` in this ref, so that the back key
 * goes back one step. On the first step, the back key closes the modal.
 */
export const ModalBackHandlerContext = createContext<Ref<ModalBackHandler>>(null);

/**
 * The base of `BottomPopup`, `CenterModal` and all other modals: the dark backdrop, the animation, and the keys that
 * close the modal. If the user goes on to another screen, the modal is hidden until the user comes back.
 */
export function ModalLayer({
  isShow: isOpen,
  opacity = 0.45,
  onBackdropPress,
  onRequestClose = onBackdropPress,
  onHidden,
  animation = 'slide',
  duration = 300,
  accessibilityLabel = '안내 창',
  children,
}: ModalLayerProps) {
  const isVisible = useIsScreenFocused() && isOpen;
  /**
   * `gone`: the modal is closed, and renders nothing.
   * `shown`: the modal is open, or its closing animation is running.
   * `covered`: another screen covers the modal. The content of the modal stays mounted, but is hidden.
   */
  const [stage, setStage] = useState<'gone' | 'shown' | 'covered'>('gone');
  const [progress] = useState(() => new Animated.Value(0));
  const { height } = useWindowDimensions();
  const { fullWidthStyle } = useFullWidthStyle();
  const titleId = useId();
  const backHandler = useRef<ModalBackHandler>(null);
  useScrollLock(isVisible);
  useCallWhenHidden(isOpen, stage !== 'shown', onHidden);
  if (isVisible && stage !== 'shown') setStage('shown');
  if (!isOpen && stage === 'covered') setStage('gone');

  useEffect(() => {
    const motion = Animated.timing(progress, {
      toValue: isVisible ? 1 : 0,
      duration,
      easing: isVisible ? Easing.out(Easing.cubic) : Easing.in(Easing.cubic),
      useNativeDriver: !isWeb,
    });
    motion.start(({ finished }) => {
      // Another screen covers the modal. If the modal was closed instead, the next render changes `covered` to `gone`.
      if (finished && !isVisible) setStage('covered');
    });
    return () => motion.stop();
  }, [duration, isVisible, progress]);

  if (stage === 'gone') return null;
  const backdropOpacity = progress.interpolate({ inputRange: [0, 1], outputRange: [0, opacity] });
  const translateY = progress.interpolate({ inputRange: [0, 1], outputRange: [height, 0] });
  const contentStyle =
    animation === 'slide'
      ? [styles.bottom, fullWidthStyle, { transform: [{ translateY }] }]
      : [styles.center, { opacity: progress }];
  // A modal that is closing ignores taps. Both views below need this value, because in a browser, an inner view with
  // `box-none` gets taps even if the outer view has `none`.
  const pointerEvents = isVisible ? 'box-none' : 'none';

  return (
    <OverlayLayer
      layer="sheet"
      isModal={isVisible}
      isHidden={stage === 'covered'}
      onEscape={onRequestClose}
      onGoBack={() => (backHandler.current ?? onRequestClose)?.()}
    >
      <View
        role="dialog"
        aria-modal={isVisible}
        aria-labelledby={titleId}
        aria-label={accessibilityLabel}
        // With a `tabIndex`, the dialog itself can get the focus when it opens. An input would open the keyboard.
        tabIndex={-1}
        style={styles.layer}
        pointerEvents={pointerEvents}
      >
        <Pressable
          testID="backdrop"
          accessible={false}
          tabIndex={-1}
          style={StyleSheet.absoluteFill}
          onPress={onBackdropPress}
        >
          <Animated.View style={[styles.backdrop, { opacity: backdropOpacity }]} />
        </Pressable>
        <Animated.View style={contentStyle} pointerEvents={pointerEvents}>
          <ModalBackHandlerContext value={backHandler}>
            <TitleIdContext value={titleId}>{children}</TitleIdContext>
          </ModalBackHandlerContext>
        </Animated.View>
      </View>
    </OverlayLayer>
  );
}

/** Calls `onHidden` once after each closing of a modal, as soon as the modal is no longer visible. */
function useCallWhenHidden(isOpen: boolean, isHidden: boolean, onHidden?: () => void): void {
  const isCallPending = useRef(false);
  const callOnHidden = useEffectEvent(() => onHidden?.());
  useEffect(() => {
    if (isOpen) {
      isCallPending.current = true;
      return;
    }
    if (isHidden && isCallPending.current) {
      isCallPending.current = false;
      callOnHidden();
    }
  }, [isHidden, isOpen]);
}

const styles = StyleSheet.create({
  layer: { flex: 1 },
  backdrop: { flex: 1, backgroundColor: 'black' },
  bottom: { flex: 1, width: '100%', justifyContent: 'flex-end' },
  center: { flex: 1, alignItems: 'center', justifyContent: 'center' },
});

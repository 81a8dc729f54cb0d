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
  /** How dark the backdrop is. */
  opacity?: number;
  onBackdropPress?: () => void;
  /** The back key, the Escape key and a screen reader's gesture. They do what the backdrop does unless told otherwise. */
  onRequestClose?: () => void;
  /** Called once for every close, when the layer is entirely gone. */
  onHidden?: () => void;
  /** `slide` rises from the bottom edge and stays there, `fade` appears in the middle. */
  animation?: 'slide' | 'fade';
  /** Milliseconds of the way in, and of the way out. */
  duration?: number;
  /** What screen readers call a modal that has no title. */
  accessibilityLabel?: string;
  children: ReactNode;
};

const TitleId = createContext<string | undefined>(undefined);

/** The `nativeID` for the title of a modal: screen readers then call the modal by it. */
export const useModalTitleId = () => use(TitleId);

export type ModalBackHandler = (() => void) | null;

/** A modal with stages hands over its way back to the last one: the back key takes that first. */
export const ModalBackHandlerContext = createContext<Ref<ModalBackHandler>>(null);

/**
 * The dimmed layer under every modal. It keeps its content until the closing motion has ended. A modal belongs to
 * its screen: it goes when another screen covers that one, and is there again, as it was left, on the way back.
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
  const isShow = useIsScreenFocused() && isOpen;
  const [stage, setStage] = useState<'gone' | 'shown' | 'covered'>('gone');
  const [progress] = useState(() => new Animated.Value(0));
  const { height } = useWindowDimensions();
  const { fullWidthStyle } = useFullWidthStyle();
  const titleId = useId();
  const stepBack = useRef<ModalBackHandler>(null);
  useScrollLock(isShow);
  useHiddenNotice(isOpen, stage !== 'shown', onHidden);
  if (isShow && stage !== 'shown') setStage('shown');
  if (!isOpen && stage === 'covered') setStage('gone');

  useEffect(() => {
    const motion = Animated.timing(progress, {
      toValue: isShow ? 1 : 0,
      duration,
      easing: isShow ? Easing.out(Easing.cubic) : Easing.in(Easing.cubic),
      useNativeDriver: !isWeb,
    });
    motion.start(({ finished }) => {
      if (finished && !isShow) setStage('covered');
    });
    return () => motion.stop();
  }, [duration, isShow, progress]);

  if (stage === 'gone') return null;
  const dimness = progress.interpolate({ inputRange: [0, 1], outputRange: [0, opacity] });
  const translateY = progress.interpolate({ inputRange: [0, 1], outputRange: [height, 0] });
  const content =
    animation === 'slide'
      ? [styles.bottom, fullWidthStyle, { transform: [{ translateY }] }]
      : [styles.center, { opacity: progress }];
  // A leaving modal takes no taps. Every level says so: in a browser, "box-none" further in would undo it.
  const touches = isShow ? 'box-none' : 'none';

  return (
    <OverlayLayer
      layer="sheet"
      isModal={isShow}
      isHidden={stage === 'covered'}
      onEscape={onRequestClose}
      onGoBack={() => (stepBack.current ?? onRequestClose)?.()}
    >
      <View
        role="dialog"
        aria-modal={isShow}
        aria-labelledby={titleId}
        aria-label={accessibilityLabel}
        // It takes the first focus itself: an input would bring up the keyboard.
        tabIndex={-1}
        style={styles.layer}
        pointerEvents={touches}
      >
        <Pressable
          testID="backdrop"
          accessible={false}
          tabIndex={-1}
          style={StyleSheet.absoluteFill}
          onPress={onBackdropPress}
        >
          <Animated.View style={[styles.backdrop, { opacity: dimness }]} />
        </Pressable>
        <Animated.View style={content} pointerEvents={touches}>
          <ModalBackHandlerContext value={stepBack}>
            <TitleId value={titleId}>{children}</TitleId>
          </ModalBackHandlerContext>
        </Animated.View>
      </View>
    </OverlayLayer>
  );
}

/** A covered modal is gone, but not closed: its owner may close it only then, and is told all the same. */
function useHiddenNotice(isOpen: boolean, isGone: boolean, onHidden?: () => void): void {
  const isDue = useRef(false);
  const tell = useEffectEvent(() => onHidden?.());
  useEffect(() => {
    if (isOpen) isDue.current = true;
    else if (isGone && isDue.current) {
      isDue.current = false;
      tell();
    }
  }, [isGone, isOpen]);
}

const styles = StyleSheet.create({
  layer: { flex: 1 },
  backdrop: { flex: 1, backgroundColor: 'black' },
  bottom: { flex: 1, width: '100%', justifyContent: 'flex-end' },
  center: { flex: 1, alignItems: 'center', justifyContent: 'center' },
});

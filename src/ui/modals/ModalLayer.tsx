import {
  createContext,
  use,
  useEffect,
  useEffectEvent,
  useId,
  useLayoutEffect,
  useRef,
  useState,
  type ReactNode,
} from 'react';
import {
  Animated,
  Easing,
  KeyboardAvoidingView,
  Modal,
  Platform,
  Pressable,
  StyleSheet,
  useWindowDimensions,
  View,
} from 'react-native';

import { isWeb } from '@/core/config/platformFlags';
import { useIsInFront } from '@/core/navigation/useIsInFront';
import { FromOpenModal, OverlayOutlet } from '@/ui/overlays/OverlayLayer';
import { closeOverlays } from '@/ui/overlays/useBackClose';

import { useFullWidthStyle } from './useFullWidthStyle';
import { useScrollLock } from './useScrollLock';

type MotionProps = {
  isShow: boolean;
  /** How dark the backdrop is. */
  opacity?: number;
  onBackdropPress?: () => void;
  /** `slide` rises from the bottom edge and stays there, `fade` appears in the middle. */
  animation?: 'slide' | 'fade';
  /** Milliseconds of the way in, and of the way out. */
  duration?: number;
  children: ReactNode;
};

type ModalLayerProps = MotionProps & {
  /** Android's back key and the Escape key. They do what the backdrop does unless told otherwise. */
  onRequestClose?: () => void;
  /**
   * Called once for every close, when the layer is entirely gone. The next modal may open from here. If another
   * screen is in front by then, that modal waits for its own.
   */
  onHidden?: () => void;
  /** What screen readers call a modal that has no title. */
  accessibilityLabel?: string;
};

const TitleId = createContext<string | undefined>(undefined);

/** The `nativeID` for the title of a modal: screen readers then call the modal by it. */
export const useModalTitleId = () => use(TitleId);

/**
 * The dimmed layer under every modal. It keeps its content until the closing motion has ended. A modal belongs to
 * its screen: it goes when another screen covers that one, and is there again on the way back.
 */
export function ModalLayer({
  isShow: isOpen,
  onBackdropPress,
  onRequestClose = onBackdropPress,
  onHidden,
  accessibilityLabel = '안내 창',
  ...rest
}: ModalLayerProps) {
  const [stage, setStage] = useState<'gone' | 'open' | 'leaving'>('gone');
  const titleId = useId();
  const isShow = useIsInFront() && isOpen;
  useScrollLock(isShow);
  useHiddenNotice(isOpen, stage === 'gone', onHidden);
  if (isShow && stage === 'gone') setStage('open');
  if (stage === 'gone') return null;

  // It may have been opened again while it was leaving.
  const finish = () => setStage(isShow ? 'open' : 'gone');
  // iOS can't show the next modal before it has dismissed this one, which `onDismiss` tells. Android has no such event.
  const leave = Platform.OS === 'android' ? finish : () => setStage('leaving');

  return (
    <FromOpenModal>
      <Modal
        visible={stage === 'open'}
        transparent
        statusBarTranslucent
        navigationBarTranslucent
        onRequestClose={() => {
          closeOverlays();
          onRequestClose?.();
        }}
        onDismiss={finish}
        aria-labelledby={titleId}
        aria-label={accessibilityLabel}
      >
        <TitleId value={titleId}>
          <Motion {...rest} isShow={isShow} onBackdropPress={onBackdropPress} onEnd={leave} />
        </TitleId>
        <OverlayOutlet />
      </Modal>
    </FromOpenModal>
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

function Motion({
  isShow,
  opacity = 0.45,
  onBackdropPress,
  animation = 'slide',
  duration = 300,
  onEnd,
  children,
}: MotionProps & { onEnd: () => void }) {
  const [progress] = useState(() => new Animated.Value(0));
  const { height } = useWindowDimensions();
  const { fullWidthStyle } = useFullWidthStyle();
  const handleEnd = useEffectEvent(onEnd);
  const layer = useRef<View>(null);

  // A browser's modal holds the focus until it has gone, and would take it from a field of the next screen.
  useLayoutEffect(() => {
    if (!isWeb) return;
    const element = layer.current as unknown as HTMLElement;
    element.closest('body > *')?.toggleAttribute('inert', !isShow);
  }, [isShow]);

  useEffect(() => {
    const motion = Animated.timing(progress, {
      toValue: isShow ? 1 : 0,
      duration,
      easing: isShow ? Easing.out(Easing.cubic) : Easing.in(Easing.cubic),
      useNativeDriver: !isWeb,
    });
    motion.start(({ finished }) => {
      if (finished && !isShow) handleEnd();
    });
    return () => motion.stop();
  }, [duration, isShow, progress]);

  const dimness = progress.interpolate({ inputRange: [0, 1], outputRange: [0, opacity] });
  const translateY = progress.interpolate({ inputRange: [0, 1], outputRange: [height, 0] });
  const content =
    animation === 'slide'
      ? [styles.bottom, fullWidthStyle, { transform: [{ translateY }] }]
      : [styles.center, { opacity: progress }];
  // A leaving modal takes no taps. Every level says so: in a browser, "box-none" further in would undo it.
  const touches = isShow ? 'box-none' : 'none';

  return (
    // The layer itself takes the first focus: an input would bring up the keyboard.
    <View ref={layer} style={styles.layer} pointerEvents={touches} tabIndex={-1}>
      <Pressable
        testID="backdrop"
        accessible={false}
        tabIndex={-1}
        style={StyleSheet.absoluteFill}
        onPress={onBackdropPress}
      >
        <Animated.View style={[styles.backdrop, { opacity: dimness }]} />
      </Pressable>
      <KeyboardAvoidingView style={styles.layer} behavior="padding" pointerEvents={touches}>
        <Animated.View style={content} pointerEvents={touches}>
          {children}
        </Animated.View>
      </KeyboardAvoidingView>
    </View>
  );
}

const styles = StyleSheet.create({
  layer: { flex: 1 },
  backdrop: { flex: 1, backgroundColor: 'black' },
  bottom: { flex: 1, width: '100%', justifyContent: 'flex-end' },
  center: { flex: 1, alignItems: 'center', justifyContent: 'center' },
});

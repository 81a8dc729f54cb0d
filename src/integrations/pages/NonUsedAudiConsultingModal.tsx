import { useIsFocused } from '@react-navigation/native';
import { useEffect, useEffectEvent, useState } from 'react';
import { Animated, BackHandler, Easing, Pressable, StyleSheet, View } from 'react-native';

import { isWeb } from '@/core/config/platformFlags';
import { useAppSelector } from '@/core/state/store';
import { Colors } from '@/core/theme';
import { useScreenSize } from '@/ui/layout/useScreenSize';

import { getCertifiedCarAddress } from './CertifiedCarPage';
import { openRoute, PartnerPage, showToast } from './PartnerPage';

type Props = { carId?: number | string; isShow: boolean; handleClose: () => void };

/**
 * The consultation of a car. It lies over its screen only and not over the app, so that the notices
 * and the screens which its page asks for come out on top.
 */
export function NonUsedAudiConsultingModal({ carId, isShow, handleClose }: Props) {
  const accessToken = useAppSelector((state) => state.auth.accessToken);
  const { height } = useScreenSize();
  const isFocused = useIsFocused();
  const [progress] = useState(() => new Animated.Value(0));
  const [isGone, setGone] = useState(true);
  if (isShow && isGone) setGone(false);

  useEffect(() => {
    const motion = Animated.timing(progress, {
      toValue: isShow ? 1 : 0,
      duration: 300,
      easing: Easing.out(Easing.cubic),
      useNativeDriver: !isWeb,
    });
    motion.start(({ finished }) => {
      if (finished && !isShow) setGone(true);
    });
    return () => motion.stop();
  }, [isShow, progress]);

  const close = useEffectEvent(handleClose);
  useEffect(() => {
    if (!isShow || !isFocused) return;
    if (isWeb) {
      const closeOnEscape = ({ key }: KeyboardEvent) => key === 'Escape' && close();
      window.addEventListener('keydown', closeOnEscape);
      return () => window.removeEventListener('keydown', closeOnEscape);
    }
    const listener = BackHandler.addEventListener('hardwareBackPress', () => {
      close();
      return true;
    });
    return () => listener.remove();
  }, [isShow, isFocused]);

  if (isGone) return null;
  const translateY = progress.interpolate({ inputRange: [0, 1], outputRange: [height, 0] });
  return (
    <View
      role="dialog"
      aria-modal={isShow}
      aria-hidden={!isShow}
      aria-label="인증 중고차 상담"
      style={[styles.layer, !isShow && styles.closed]}
    >
      <Pressable accessible={false} tabIndex={-1} style={StyleSheet.absoluteFill} onPress={handleClose} />
      <Animated.View style={[styles.sheet, { transform: [{ translateY }] }]}>
        <PartnerPage
          hasOwnHeader
          leave={handleClose}
          url={getCertifiedCarAddress(`/consulting/${carId}?token=${accessToken}`)}
          title="인증 중고차 상담"
          showsVerticalScrollIndicator={false}
          targets={{ goBack: handleClose, navigation: openRoute, toast: showToast }}
        />
      </Animated.View>
    </View>
  );
}

const styles = StyleSheet.create({
  layer: { ...StyleSheet.absoluteFill, overflow: 'hidden' },
  closed: { pointerEvents: 'none' },
  sheet: { flex: 1, backgroundColor: Colors.base.white },
});

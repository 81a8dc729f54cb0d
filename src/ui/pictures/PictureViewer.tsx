import { useRef, useState } from 'react';
import { Animated, Pressable, StyleSheet, View, type ViewInstance } from 'react-native';

import { isWeb } from '@/core/config/platformFlags';
import { Colors } from '@/core/theme';
import { Icon } from '@/ui/icons/Icon';
import { LoadingSpinner } from '@/ui/overlays/LoadingSpinner';

import { CachedImage } from './images';
import { useImageSize } from './imageSize';
import { fitInto } from './pictureZoom';
import { useDesktopControls } from './useDesktopControls';
import { usePictureGestures } from './usePictureGestures';

type Props = { pictures: string[]; index: number; onIndexChange: (index: number) => void };

/** Pictures side by side, to swipe through and to zoom. */
export function PictureViewer({ pictures, index, onIndexChange }: Props) {
  const [frame, setFrame] = useState({ width: 0, height: 0 });
  const view = useRef<ViewInstance>(null);
  const [width, height] = useImageSize(pictures[index]);
  const { place, drawnZoom, turnTo, zoomBy, touchHandlers } = usePictureGestures({
    index,
    count: pictures.length,
    frame,
    fitted: width ? fitInto(frame, { width, height }) : frame,
    onTurn: onIndexChange,
  });
  useDesktopControls(view, {
    onZoom: zoomBy,
    onPrevious: () => turnTo(index - 1),
    onNext: () => turnTo(index + 1),
  });

  const { x, y, scale } = drawnZoom;
  const zoomed = { transform: [{ translateX: x }, { translateY: y }, { scale }] };
  return (
    <>
      <View
        ref={view}
        style={styles.frame}
        onLayout={({ nativeEvent: { layout } }) => setFrame({ width: layout.width, height: layout.height })}
        {...touchHandlers}
      >
        <Animated.View
          pointerEvents="none"
          style={[styles.strip, { transform: [{ translateX: Animated.multiply(place, -frame.width) }] }]}
        >
          {pictures.map((uri, position) => {
            if (Math.abs(position - index) > 1) return null;
            const isCurrent = position === index;
            return (
              <Animated.View
                key={position}
                aria-hidden={!isCurrent}
                style={[styles.page, { left: position * frame.width, ...frame }, isCurrent && zoomed]}
              >
                <Page uri={uri} name={`사진 ${position + 1}`} />
              </Animated.View>
            );
          })}
        </Animated.View>
      </View>
      <View style={styles.turners}>
        <Turner name="이전 사진" disabled={index === 0} onPress={() => turnTo(index - 1)} />
        <Turner name="다음 사진" disabled={index === pictures.length - 1} onPress={() => turnTo(index + 1)} />
      </View>
    </>
  );
}

/** Screen readers keep swipes and arrow keys for themselves. Their users get buttons that nobody sees. */
const Turner = ({ name, ...rest }: { name: string; disabled: boolean; onPress: () => void }) => (
  <Pressable {...rest} role="button" aria-label={name} tabIndex={isWeb ? -1 : 0} style={styles.turner} />
);

function Page({ uri, name }: { uri: string; name: string }) {
  const [state, setState] = useState<'loading' | 'shown' | 'failed'>('loading');
  return (
    <>
      {state !== 'shown' && (
        <View style={[StyleSheet.absoluteFill, styles.centred]}>
          {state === 'loading' ? (
            <LoadingSpinner size="large" isOnDark />
          ) : (
            <Icon name="photo" size={48} color={Colors.base.grey600} />
          )}
        </View>
      )}
      <CachedImage
        source={{ uri }}
        resizeMode="contain"
        accessibilityLabel={name}
        onLoadEnd={() => setState((now) => (now === 'failed' ? now : 'shown'))}
        onError={() => setState('failed')}
        style={styles.picture}
      />
    </>
  );
}

const styles = StyleSheet.create({
  frame: { flex: 1, overflow: 'hidden', backgroundColor: '#000' },
  strip: { flex: 1 },
  page: { position: 'absolute', top: 0 },
  centred: { alignItems: 'center', justifyContent: 'center' },
  turners: { flexDirection: 'row', justifyContent: 'space-between' },
  turner: { width: 44, height: 1 },
  picture: { width: '100%', height: '100%' },
});

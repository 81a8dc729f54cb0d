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

/** Shows one of several pictures. The user can swipe to the others, and zoom with two fingers or a double tap. */
export function PictureViewer({ pictures, index, onIndexChange }: Props) {
  const [frame, setFrame] = useState({ width: 0, height: 0 });
  const frameView = useRef<ViewInstance>(null);
  const [width, height] = useImageSize(pictures[index]);
  const { stripPosition, animatedZoom, showPicture, zoomBy, touchHandlers } = usePictureGestures({
    index,
    count: pictures.length,
    frame,
    fittedSize: width ? fitInto(frame, { width, height }) : frame,
    onIndexChange,
  });
  const showPrevious = () => showPicture(index - 1);
  const showNext = () => showPicture(index + 1);
  useDesktopControls(frameView, { onZoom: zoomBy, onPrevious: showPrevious, onNext: showNext });

  const { x, y, scale } = animatedZoom;
  const zoomStyle = { transform: [{ translateX: x }, { translateY: y }, { scale }] };
  return (
    <>
      <View
        ref={frameView}
        style={styles.frame}
        onLayout={({ nativeEvent: { layout } }) => setFrame({ width: layout.width, height: layout.height })}
        {...touchHandlers}
      >
        {/* A strip with all pictures side by side. Only the current picture and its neighbours are rendered. */}
        <Animated.View
          pointerEvents="none"
          style={[
            styles.strip,
            { transform: [{ translateX: Animated.multiply(stripPosition, -frame.width) }] },
          ]}
        >
          {pictures.map((uri, position) => {
            const isCurrent = position === index;
            const isNeighbour = Math.abs(position - index) === 1;
            if (!isCurrent && !isNeighbour) return null;
            return (
              <Animated.View
                key={position}
                aria-hidden={!isCurrent}
                style={[styles.page, { left: position * frame.width, ...frame }, isCurrent && zoomStyle]}
              >
                <PicturePage uri={uri} name={`사진 ${position + 1}`} />
              </Animated.View>
            );
          })}
        </Animated.View>
      </View>
      <View style={styles.hiddenButtons}>
        <ScreenReaderButton name="이전 사진" disabled={index === 0} onPress={showPrevious} />
        <ScreenReaderButton name="다음 사진" disabled={index === pictures.length - 1} onPress={showNext} />
      </View>
    </>
  );
}

/** An invisible button for users of screen readers, who can't change the picture by a swipe or an arrow key. */
const ScreenReaderButton = ({ name, ...rest }: { name: string; disabled: boolean; onPress: () => void }) => (
  <Pressable
    {...rest}
    role="button"
    aria-label={name}
    tabIndex={isWeb ? -1 : 0}
    style={styles.hiddenButton}
  />
);

/** One picture of the viewer. A spinner replaces it until it has loaded, and an icon if it can't be loaded. */
function PicturePage({ uri, name }: { uri: string; name: string }) {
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
        // `onLoadEnd` is also called after an error.
        onLoadEnd={() => setState((current) => (current === 'failed' ? 'failed' : 'shown'))}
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
  hiddenButtons: { flexDirection: 'row', justifyContent: 'space-between' },
  hiddenButton: { width: 44, height: 1 },
  picture: { width: '100%', height: '100%' },
});

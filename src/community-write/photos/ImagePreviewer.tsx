import { useState } from 'react';
import { Animated, StyleSheet } from 'react-native';

import { PADDING_X } from '@/core/config/constants';
import { useAppSelector } from '@/core/state/store';
import { Colors } from '@/core/theme';
import { getNumericKeys, type ImageEntry } from '@/posts/mixedContent';
import { RemoveButton } from '@/ui/buttons/RemoveButton';
import { useFadeIn, useFittedImageSize } from '@/ui/pictures/imageSize';
import { isUploading } from '@/ui/pictures/upload';

import { AttachedPhoto } from './AttachedPhoto';
import { removePhoto } from '../body/removals';

const FADE_DURATION = 800;

type Props = {
  /** The key of the photo in the store. */
  idx: number;
  image: ImageEntry;
  /** True if the photo is between the texts of the post. It then needs no margin, because a text follows. */
  isNewEditor?: boolean;
};

/** A photo in the editor, with a button that removes it. */
export function ImagePreviewer({ idx, image, isNewEditor }: Props) {
  const [width, height] = useFittedImageSize(image.imagePath, PADDING_X);
  const [isLoaded, setIsLoaded] = useState(false);
  const opacity = useFadeIn(isLoaded, FADE_DURATION);
  // A photo fades in when it has loaded. If the user has just picked it, a grey box is visible until then.
  const isJustPicked = isUploading(image);
  const isSizeUnknown = !height;
  return (
    <Animated.View
      style={[styles.block, !isNewEditor && styles.listed, { opacity: isJustPicked ? 1 : opacity }]}
    >
      <AttachedPhoto
        accessibilityLabel="첨부한 사진"
        image={image}
        resizeMode="contain"
        style={[styles.photo, isJustPicked && isSizeUnknown ? styles.unknownSize : { width, height }]}
        onLoadEnd={() => setIsLoaded(true)}
      />
      <RemoveButton label="사진 삭제" onPress={() => removePhoto(idx)} />
    </Animated.View>
  );
}

/** All photos of the post. */
export function ImagePreviewerList() {
  const images = useAppSelector(({ community }) => community.imageData);
  return getNumericKeys(images).map((key) => <ImagePreviewer key={key} idx={key} image={images[key]!} />);
}

const styles = StyleSheet.create({
  block: { marginHorizontal: PADDING_X / 2 },
  listed: { marginBottom: 24 },
  photo: { borderRadius: 4, overflow: 'hidden', backgroundColor: Colors.base.grey100 },
  unknownSize: { aspectRatio: 4 / 3 },
});

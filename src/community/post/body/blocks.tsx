import { onlineManager } from '@tanstack/react-query';
import { useEffect, useEffectEvent, useState, type ReactNode } from 'react';
import { Platform, StyleSheet, TextInput, View } from 'react-native';

import { navigate } from '@/core/navigation/navigation';
import { IMAGE_SLIDER } from '@/core/navigation/routeNames';
import { useOnFocusOrForeground } from '@/core/navigation/useOnFocusOrForeground';
import { Colors, FontFamily } from '@/core/theme';
import { readPictureSize } from '@/platform/picture';
import type { ReceivedContentBlock, PostLink } from '@/posts/types';
import { EventButton } from '@/ui/buttons/EventButton';
import { useScreenSize } from '@/ui/layout/useScreenSize';
import { PlaceholderImage } from '@/ui/pictures/images';
import { useFittedImageSize } from '@/ui/pictures/imageSize';
import { Typography } from '@/ui/text/Typography';

import { LinkCard } from './LinkCard';

/** Adds the margins at the sides. Everything in a post has them, except for photos, which fill the whole width. */
export const Block = ({ children }: { children: ReactNode }) => <View style={styles.block}>{children}</View>;

/** Adds a margin above its children. */
export const Spaced = ({ top = 20, children }: { top?: number; children: ReactNode }) => (
  <View style={{ marginTop: top }}>{children}</View>
);

type TextProps = {
  content?: string;
  /** Only used on iOS, where a `Pressable` around the text would not receive taps on the text. */
  onPress?: () => void;
};

/** A text in which the user can select and copy single words. On iOS, only a `TextInput` allows this. */
export const PostText = ({ content, onPress }: TextProps) =>
  Platform.OS === 'ios' ? (
    <TextInput
      multiline
      editable={false}
      scrollEnabled={false}
      allowFontScaling={false}
      value={content ?? ''}
      style={[styles.text, styles.field]}
      onPress={onPress}
    />
  ) : (
    <Typography.P15 selectable style={styles.text}>
      {content}
    </Typography.P15>
  );

/** A text with a heading above it. Without a `title`, this is the same as `PostText`. */
export function TitledPostText({
  title,
  isMarginTop,
  ...text
}: TextProps & { title?: string; isMarginTop?: boolean }) {
  if (!title) return <PostText {...text} />;
  return (
    <Spaced top={isMarginTop ? 20 : 0}>
      <Typography.H14 role="heading" style={styles.title}>
        {title}
      </Typography.H14>
      <PostText {...text} />
    </Spaced>
  );
}

/** A photo of the post. A tap shows it on the whole screen. A photo that can't be loaded is hidden. */
function PostImage({ idx, image, imageList }: { idx: number; image: string; imageList: string[] }) {
  const screen = useScreenSize();
  const [width, height] = useFittedImageSize(image);
  const [hasFailed, setHasFailed] = useState(false);

  /** Shows a hidden photo after all, if it can be loaded now. */
  function retryIfFailed(): void {
    if (!hasFailed) return;
    readPictureSize(image).then(
      () => setHasFailed(false),
      () => undefined,
    );
  }
  useOnFocusOrForeground(retryIfFailed);
  const retryWhenOnline = useEffectEvent(retryIfFailed);
  useEffect(
    () =>
      onlineManager.subscribe((isOnline) => {
        if (isOnline) retryWhenOnline();
      }),
    [],
  );

  if (hasFailed) return null;
  // Until the size is known, the photo takes the space of a landscape photo. Most photos have this format.
  const thumbnail = width ? { width, height } : { width: screen.width, height: (screen.width * 3) / 4 };
  return (
    <EventButton
      aria-label="사진 크게 보기"
      activeOpacity={0.9}
      style={styles.image}
      onPress={() => navigate(IMAGE_SLIDER, { initialIndex: idx, imageList })}
    >
      <PlaceholderImage
        source={{ uri: image }}
        resizeMode="contain"
        thumbnail={thumbnail}
        style={thumbnail}
        onError={() => setHasFailed(true)}
      />
    </EventButton>
  );
}

export const PostImageList = ({ images }: { images?: string[] }) =>
  images?.map((image, idx) => (
    <PostImage key={`${idx} ${image}`} idx={idx} image={image} imageList={images} />
  ));

export const PostLinkList = ({ links }: { links?: PostLink[] }) =>
  links?.map((link, index) => (
    <Spaced key={index}>
      <LinkCard {...link} />
    </Spaced>
  ));

const getFirstValue = <Entry,>(payload?: Record<string, Entry>) => Object.values(payload ?? {})[0];

/** One text, photo or link of a post. */
function MixedBlock({ block }: { block: ReceivedContentBlock | null }) {
  if (block?.type === 'text') {
    return (
      <Block>
        <Spaced>
          <PostText content={block.content} />
        </Spaced>
      </Block>
    );
  }
  if (block?.type === 'image') {
    const image = getFirstValue(block.payload)?.imagePath;
    return image ? <PostImageList images={[image]} /> : null;
  }
  if (block?.type === 'link') {
    const link = getFirstValue(block.payload)?.data;
    if (!link) return null;
    return (
      <Block>
        <PostLinkList links={[link]} />
      </Block>
    );
  }
  return null;
}

/** The texts, photos and links of a post, in the author's order. */
export const MixedContent = ({ blocks }: { blocks: ReceivedContentBlock[] }) =>
  blocks.map((block, index) => <MixedBlock key={index} block={block} />);

const styles = StyleSheet.create({
  block: { marginHorizontal: 20 },
  text: { fontFamily: FontFamily.regular },
  field: {
    padding: 0,
    paddingTop: 0,
    fontSize: 15,
    lineHeight: 24,
    letterSpacing: -0.3,
    color: Colors.base.black,
  },
  title: { marginBottom: 8 },
  image: { marginTop: 24 },
});

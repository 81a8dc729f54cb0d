/*
 * Exhibits for showing and picking photos: the viewer, the photo picker, and single images in
 * several states. Most pictures are drawn as SVG data addresses, so they need no image files.
 * `PhotoPicking` turns each callback of the picker into a line of JSON on the page, which makes
 * the passed data readable from outside.
 */
import { NavigationContainer, NavigationIndependentTree } from '@react-navigation/native';
import { createStackNavigator } from '@react-navigation/stack';
import { useState } from 'react';
import { Button, View } from 'react-native';

import { openImageGallery } from '@/ui/pictures/imagePicking';
import { CachedImage, PlaceholderImage, RemoteIcon } from '@/ui/pictures/images';
import { useFittedImageSize } from '@/ui/pictures/imageSize';
import ImageSliderScreen from '@/ui/pictures/ImageSliderScreen';
import { Typography } from '@/ui/text/Typography';

import type { Exhibit } from './exhibit';

/**
 * The SVG must be encoded, because a bare "#" in a colour would start the fragment of the address
 * and cut the picture off. The circle's radius is a third of the shorter side: 200 for 600 × 1300.
 */
const makePicture = (width: number, height: number, color: string) =>
  `data:image/svg+xml,${encodeURIComponent(
    `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}"><rect width="100%" height="100%" fill="${color}"/><circle cx="50%" cy="50%" r="${Math.min(width, height) / 3}" fill="#fff"/></svg>`,
  )}`;

const Stack = createStackNavigator();
const WIDE = makePicture(1000, 500, '#1d8ae4');
const box = { width: 160, height: 100 };

function FittedPicture() {
  const [width, height] = useFittedImageSize(WIDE, 40);
  return (
    <CachedImage source={{ uri: WIDE }} style={{ width, height }} accessibilityLabel="화면에 맞춘 사진" />
  );
}

/** Opens the photo picker, and lists the data that it passes to the screen. */
function PhotoPicking() {
  const [lines, setLines] = useState<string[]>([]);
  // Appends through the updater form, so no line gets lost if several callbacks arrive before the
  // next render.
  const note = (line: string) => setLines((shown) => [...shown, line]);
  return (
    <View>
      <Button
        title="사진 선택"
        onPress={() =>
          openImageGallery({
            isMultiple: true,
            handleImageDataSet: (payload) => note(JSON.stringify(payload)),
            // `body` is a form, whose content would not show up in JSON. It is therefore taken
            // out, and the facts about its file are listed instead.
            handleImageUpload: ({ body, ...request }) => {
              const file = body.get('image_file') as unknown as File;
              // Through this address the page can load the picked file's bytes again.
              const address = URL.createObjectURL(file);
              note(
                JSON.stringify({ ...request, name: file.name, type: file.type, size: file.size, address }),
              );
            },
            handleImageFail: (photo) => note(JSON.stringify(photo)),
          })
        }
      />
      {lines.map((line) => (
        <Typography.P12 key={line}>{line}</Typography.P12>
      ))}
    </View>
  );
}

const SLIDES = [
  WIDE,
  makePicture(600, 1300, '#38c52f'),
  makePicture(1280, 960, '#ef3333'),
  '/missing.png',
  '/slow.png',
];

/** The photo viewer. It reads its photos from the parameters of its route, so this component renders a navigator around it. */
function PhotoViewer({ params }: { params: object }) {
  // The independent tree lets this container stand inside another navigation container, which
  // would otherwise raise an error.
  return (
    <View style={{ height: 780 }}>
      <NavigationIndependentTree>
        <NavigationContainer>
          <Stack.Navigator screenOptions={{ headerShown: false }}>
            <Stack.Screen name="ImageSlider" component={ImageSliderScreen} initialParams={params} />
          </Stack.Navigator>
        </NavigationContainer>
      </NavigationIndependentTree>
    </View>
  );
}

export const pictures: Exhibit[] = [
  {
    name: 'slider',
    // Starts at the second slide, the tall picture, which has a neighbour on both sides.
    render: () => <PhotoViewer params={{ imageList: SLIDES, initialIndex: 1, title: '전면 범퍼' }} />,
  },
  { name: 'slider-one', render: () => <PhotoViewer params={{ imageList: [WIDE] }} /> },
  { name: 'picking', render: () => <PhotoPicking /> },
  {
    name: 'pictures',
    // The same box is used for a picture that loads and for two other addresses, so the
    // placeholders can be compared.
    render: () => (
      <View style={{ padding: 20, gap: 20 }}>
        <PlaceholderImage thumbnail={box} source={{ uri: WIDE }} style={box} />
        <PlaceholderImage thumbnail={box} source={{ uri: '/slow.png' }} style={box} />
        <PlaceholderImage thumbnail={box} source={{ uri: '/missing.png' }} style={box} />
        <FittedPicture />
        <RemoteIcon name="pictogram-regular-point" />
      </View>
    ),
  },
];

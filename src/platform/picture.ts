import { createElement } from 'react';
import { Image, type ImageStyle, type StyleProp } from 'react-native';

export type PictureProps = {
  /** An address, or a picture that ships with the app. */
  source: { uri?: string } | number;
  style?: StyleProp<ImageStyle>;
  resizeMode?: 'contain' | 'cover' | 'stretch';
  onLoadStart?: () => void;
  /** Loading is over, whether it succeeded or failed. */
  onLoadEnd?: () => void;
  onError?: () => void;
  /** Without one the picture is decoration and screen readers pass over it. */
  accessibilityLabel?: string;
  testID?: string;
};

/** The picture view. Phones keep remote pictures in a cache of the app's own, browsers in theirs. */
export const Picture = (props: PictureProps) => createElement(Image, props);

/** The natural size of a picture. */
export const readPictureSize = (uri: string): Promise<[width: number, height: number]> =>
  new Promise((resolve, reject) => {
    Image.getSize(uri, (width, height) => resolve([width, height]), reject);
  });

import { NARROWEST_PHONE } from '@/ui/layout/useIsNarrow';
import { useScreenSize } from '@/ui/layout/useScreenSize';
import { useFittedImageSize } from '@/ui/pictures/imageSize';

export const SIDE_HEIGHT = 141;
/** The largest width of a photo, as a share of the width of the window. */
const MAX_WIDTH_SHARE = 0.6;

type SidePhoto = {
  /** The length of the car, in millimetres. */
  length: number;
  /** The width of the photo, divided by its height. */
  ratio: number;
};

/**
 * Returns the sizes of both photos, so that the cars have the same scale. For example, a car that is 10 % shorter has a
 * photo that is 10 % narrower.
 */
export function calcSidePhotoSizes(first: SidePhoto, second: SidePhoto, windowWidth: number) {
  const longer = first.length > second.length ? first : second;
  const longerWidth = Math.min(SIDE_HEIGHT * longer.ratio, MAX_WIDTH_SHARE * windowWidth);
  const calcSize = ({ length, ratio }: SidePhoto) => {
    const width = longerWidth * (length / longer.length);
    return { width, height: width / ratio };
  };
  return { firstMeasure: calcSize(first), secondMeasure: calcSize(second) };
}

type SideView = { length?: number | null; imageUrl?: string };

/** The size of the photo is unknown until it has loaded. Until then, this returns undefined. */
function useSidePhoto({ length, imageUrl = '' }: SideView): SidePhoto | undefined {
  const [width, height] = useFittedImageSize(imageUrl);
  return imageUrl && length && height ? { length, ratio: width / height } : undefined;
}

/** Returns the sizes of the photos that show both cars from the side. Undefined until both photos have loaded. */
export function useSideMeasure(firstView: SideView, secondView: SideView) {
  const { width } = useScreenSize();
  const first = useSidePhoto(firstView);
  const second = useSidePhoto(secondView);
  // On a page that is narrower than any phone, `useShrinkToFit` makes the whole drawing smaller.
  const windowWidth = Math.max(width, NARROWEST_PHONE);
  return first && second && calcSidePhotoSizes(first, second, windowWidth);
}

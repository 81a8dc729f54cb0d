import { NARROWEST_PHONE } from '@/ui/layout/useIsNarrow';
import { useScreenSize } from '@/ui/layout/useScreenSize';
import { useFittedImageSize } from '@/ui/pictures/imageSize';

export const SIDE_HEIGHT = 141;
/** The longer car's photo is at most this wide, as a share of the window's width. */
const MAX_WIDTH_SHARE = 0.6;

/** The length of the car, and the width of its photo divided by the photo's height. */
type SidePhoto = { length: number; ratio: number };

/**
 * Returns the sizes of the photos that show both cars from the side. Their widths have the same proportion as the
 * lengths of the cars, and no photo is distorted.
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

/** Returns undefined until the photo has loaded, because its size is unknown before. */
function useSidePhoto({ length, imageUrl = '' }: SideView): SidePhoto | undefined {
  const [width, height] = useFittedImageSize(imageUrl);
  return imageUrl && length && height ? { length, ratio: width / height } : undefined;
}

/** Returns the sizes for both photos. Undefined until both photos have loaded. */
export function useSideMeasure(firstView: SideView, secondView: SideView) {
  const { width } = useScreenSize();
  const first = useSidePhoto(firstView);
  const second = useSidePhoto(secondView);
  return first && second && calcSidePhotoSizes(first, second, Math.max(width, NARROWEST_PHONE));
}

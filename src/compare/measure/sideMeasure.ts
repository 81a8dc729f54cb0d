import { NARROWEST_PHONE } from '@/ui/layout/useIsNarrow';
import { useScreenSize } from '@/ui/layout/useScreenSize';
import { useFittedImageSize } from '@/ui/pictures/imageSize';

export const SIDE_HEIGHT = 141;
const WIDEST_SHARE = 0.6;

/** `ratio` is the width of the car's photo over its height. */
type Outline = { length: number; ratio: number };

/** The sizes of both side photos: as wide as the cars are long, each in its own proportion. */
export function measureSides(first: Outline, second: Outline, windowWidth: number) {
  const longer = first.length > second.length ? first : second;
  const longerWidth = Math.min(SIDE_HEIGHT * longer.ratio, WIDEST_SHARE * windowWidth);
  const sizeOf = ({ length, ratio }: Outline) => {
    const width = longerWidth * (length / longer.length);
    return { width, height: width / ratio };
  };
  return { firstMeasure: sizeOf(first), secondMeasure: sizeOf(second) };
}

type SideView = { length?: number | null; imageUrl?: string };

function useOutline({ length, imageUrl = '' }: SideView): Outline | undefined {
  const [width, height] = useFittedImageSize(imageUrl);
  return imageUrl && length && height ? { length, ratio: width / height } : undefined;
}

/** Nothing until the sizes of both photos are known. */
export function useSideMeasure(firstView: SideView, secondView: SideView) {
  const { width } = useScreenSize();
  const first = useOutline(firstView);
  const second = useOutline(secondView);
  return first && second && measureSides(first, second, Math.max(width, NARROWEST_PHONE));
}

import { ScrollView, StyleSheet, View } from 'react-native';

import { navigate } from '@/core/navigation/navigation';
import { IMAGE_SLIDER } from '@/core/navigation/routeNames';
import { useRouteParams } from '@/core/navigation/useRouteParams';
import { Colors } from '@/core/theme';
import { useScreenSize } from '@/ui/layout/useScreenSize';
import { Typography } from '@/ui/text/Typography';

import { PhotoButton } from './PhotoButton';

const SPACING = 8;
const MIN_CELL_WIDTH = 90;

const toList = (images: string[] | undefined) => (Array.isArray(images) ? images : []);

/** All photos of one car. */
export default function ImageViewMoreScreen() {
  const params = useRouteParams<'ImageViewMore'>();
  const [exterior, interior] = [toList(params.exteriorImages), toList(params.interiorImages)];
  const moveImageSlider = (initialIndex: number) =>
    navigate(IMAGE_SLIDER, { initialIndex, imageList: [...exterior, ...interior] });

  return (
    <ScrollView style={styles.page} contentContainerStyle={styles.content}>
      <ImageGridSection title="외부" imageList={exterior} moveImageSlider={moveImageSlider} />
      <ImageGridSection
        title="내부"
        imageList={interior}
        moveImageSlider={moveImageSlider}
        appendCount={exterior.length}
      />
    </ScrollView>
  );
}

type GridProps = {
  title: string;
  imageList: string[];
  moveImageSlider: (index: number) => void;
  /** How many photos come before this grid. The slider shows the photos of all grids, one after the other. */
  appendCount?: number;
};

/** A grid of photos with a title. A tap on a photo opens the slider. */
function ImageGridSection({ title, imageList, moveImageSlider, appendCount = 0 }: GridProps) {
  const screenWidth = useScreenSize().width;
  const height = (screenWidth - 60) / 3;
  // On a wide screen, the cells are high. They must also be wide then, to show more than a narrow part of the photo.
  const minWidth = Math.max(MIN_CELL_WIDTH, 0.75 * height);
  const availableWidth = screenWidth - SPACING;
  const columns = Math.max(1, Math.floor(availableWidth / (minWidth + SPACING)));
  const width = Math.floor(availableWidth / columns) - SPACING;
  const cell = { width, height, backgroundColor: Colors.base.grey900 };
  return (
    <View>
      <Typography.P13 accessibilityRole="header" color={Colors.base.white} style={styles.title}>
        {`${title}(${imageList.length}개)`}
      </Typography.P13>
      <View style={styles.grid}>
        {imageList.map((uri, index) => (
          <PhotoButton
            key={index}
            uri={uri}
            label={`${title} 사진 ${index + 1}`}
            style={cell}
            onPress={() => moveImageSlider(appendCount + index)}
          />
        ))}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: 'black' },
  content: { paddingHorizontal: SPACING, paddingBottom: 40 },
  title: { marginTop: 20, marginBottom: SPACING },
  grid: { flexDirection: 'row', flexWrap: 'wrap', gap: SPACING },
});

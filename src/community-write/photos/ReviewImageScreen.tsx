import { ScrollView, StyleSheet, View } from 'react-native';

import { useRouteParams } from '@/core/navigation/useRouteParams';
import { Colors } from '@/core/theme';
import { EventButton } from '@/ui/buttons/EventButton';
import { hitSlop10 } from '@/ui/buttons/hitSlop';
import { ScreenHeader } from '@/ui/headers/ScreenHeader';
import { Typography } from '@/ui/text/Typography';

import { ImagePreviewerList } from './ImagePreviewer';
import { usePhotoPicker } from './usePhotoPicker';

/** Lists all photos of the review that the user is writing. */
export default function ReviewImageScreen() {
  const { title = '차량 리뷰 작성' } = useRouteParams<'ReviewImage'>();
  return (
    <View style={styles.screen}>
      <ScreenHeader title={title} isBorderBottom rightComponent={<AddImageButton />} />
      <ScrollView contentContainerStyle={styles.photos}>
        <ImagePreviewerList />
      </ScrollView>
    </View>
  );
}

function AddImageButton() {
  const { pickPhotos } = usePhotoPicker();
  return (
    <EventButton hitSlop={hitSlop10} onPress={() => pickPhotos()}>
      <Typography.P14 color={Colors.primary.red_kavrin}>이미지 추가</Typography.P14>
    </EventButton>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: Colors.base.white },
  photos: { paddingTop: 24 },
});

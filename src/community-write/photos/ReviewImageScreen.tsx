import { ScrollView, StyleSheet, View } from 'react-native';

import { useRouteParams } from '@/core/navigation/useRouteParams';
import { useAppDispatch, useAppSelector } from '@/core/state/store';
import { Colors } from '@/core/theme';
import { handleImageDataCloseAction } from '@/posts/editorSlice';
import { EventButton } from '@/ui/buttons/EventButton';
import { hitSlop10 } from '@/ui/buttons/hitSlop';
import { ScreenHeader } from '@/ui/headers/ScreenHeader';
import { Typography } from '@/ui/text/Typography';

import { ImagePreviewerList } from './ImagePreviewer';
import { usePhotoPicker } from './usePhotoPicker';

/** All photos of the review that is being written in the screen below. */
export default function ReviewImageScreen() {
  const dispatch = useAppDispatch();
  const { title = '차량 리뷰 작성' } = useRouteParams<'ReviewImage'>();
  const imageData = useAppSelector(({ community }) => community.imageData);
  return (
    <View style={styles.screen}>
      <ScreenHeader title={title} isBorderBottom rightComponent={<AddImageButton />} />
      <ScrollView contentContainerStyle={styles.photos}>
        <ImagePreviewerList
          imageData={imageData}
          handleImageDataClose={(idx) => dispatch(handleImageDataCloseAction(idx))}
        />
      </ScrollView>
    </View>
  );
}

function AddImageButton() {
  const pickPhotos = usePhotoPicker({
    topicType: useAppSelector(({ community }) => community.selectedTopicType),
  });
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

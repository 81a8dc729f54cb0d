import { useState } from 'react';
import { Keyboard, StyleSheet, View } from 'react-native';

import { CarTagList } from '@/cars/cards/CarTagList';
import { CarTagSelectSheet } from '@/cars/pickers/CarTagSelectSheet';
import { handleCarTagDataCloseAction } from '@/cars/selectionListSlice';
import { COMMUNITY_TOPIC_TYPE } from '@/core/config/constants';
import { useAppDispatch, useAppSelector } from '@/core/state/store';
import { Colors } from '@/core/theme';
import {
  handleImageDataCloseAction,
  handleInputValueChangeAction,
  type InputChange,
} from '@/posts/editorSlice';
import { PhotoIconButton } from '@/posts/inputs/PhotoIconButton';
import { MODERATION_HINT, TextAreaInput } from '@/posts/inputs/TextAreaInput';
import { TitleInput } from '@/posts/inputs/TitleInput';
import { KeyboardAvoider } from '@/ui/keyboard/KeyboardAvoider';
import { BottomPopup } from '@/ui/modals/BottomPopup';

import { BestShotWriteHeader } from './BestShotWriteHeader';
import { BrandRow } from './BrandRow';
import { PhotoHint } from './PhotoHint';
import { Toolbar, ToolbarButton } from '../fields/Toolbar';
import { ImagePreviewerList } from '../photos/ImagePreviewer';
import { usePhotoPicker } from '../photos/usePhotoPicker';
import { checkRoomForCarTag } from '../rules/carTagLimit';
import { StoragePermissionModal } from '../sheets/StoragePermissionModal';
import { useEditorCleanUp } from '../useEditorCleanUp';

/** A short form for photos of the member's own car. Such a post is edited in the write screen. */
export default function BestShotWriteScreen() {
  const dispatch = useAppDispatch();
  const { inputData, imageData } = useAppSelector(({ community }) => community);
  const carTagData = useAppSelector(({ selectionList }) => selectionList.carTagData);
  const [overlay, setOverlay] = useState<'carTag' | 'storagePermission'>();
  const close = () => setOverlay(undefined);
  const handleChange = (change: InputChange) => dispatch(handleInputValueChangeAction(change));
  const pickPhotos = usePhotoPicker({
    topicType: COMMUNITY_TOPIC_TYPE.bestshot,
    handlePermissionPress: () => setOverlay('storagePermission'),
  });
  useEditorCleanUp();

  function openCarTags(): void {
    if (!checkRoomForCarTag(carTagData)) return;
    Keyboard.dismiss();
    setOverlay('carTag');
  }

  const toolbar = (
    <Toolbar>
      <PhotoIconButton handlePress={() => pickPhotos()} />
      <ToolbarButton text="차량태그" onPress={openCarTags} />
      <PhotoHint />
    </Toolbar>
  );
  return (
    <View style={styles.screen}>
      <BestShotWriteHeader />
      <KeyboardAvoider bar={toolbar} contentContainerStyle={styles.content}>
        <BrandRow handleChange={handleChange} />
        <TitleInput
          title="제목"
          placeholder="제목을 입력해주세요."
          target="title"
          value={inputData.title}
          handleChange={handleChange}
        />
        <TextAreaInput
          title="내용"
          placeholder={MODERATION_HINT}
          target="content"
          value={inputData.content}
          handleChange={handleChange}
        />
        <ImagePreviewerList
          imageData={imageData}
          handleImageDataClose={(key) => dispatch(handleImageDataCloseAction(key))}
        />
        <CarTagList
          carTagData={carTagData}
          isEditable
          handleCarTagDataClose={(key) => dispatch(handleCarTagDataCloseAction(key))}
        />
      </KeyboardAvoider>
      <BottomPopup isShow={overlay === 'carTag'} handleClose={close}>
        <CarTagSelectSheet handleClose={close} />
      </BottomPopup>
      <StoragePermissionModal isShow={overlay === 'storagePermission'} handleClose={close} />
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: Colors.base.white },
  content: { paddingBottom: 100 },
});

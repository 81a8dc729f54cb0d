/*
 * Builds the form for a photo post from inputs that share one post in the store.
 * `PostEditorContainer` empties that post before the form mounts, the inputs and the toolbar fill
 * it, and the header reads it from the store to check and send it. The form therefore passes no
 * values to the header.
 */
import { useRef } from 'react';
import { StyleSheet, View } from 'react-native';

import { CarTagList } from '@/cars/cards/CarTagList';
import { handleCarTagDataCloseAction } from '@/cars/selectionListSlice';
import { COMMUNITY_TOPIC_TYPE } from '@/core/config/constants';
import { useAppDispatch } from '@/core/state/store';
import { Colors } from '@/core/theme';
import { FormBottomSpace, type LastInputHandle } from '@/posts/inputs/FormBottomSpace';
import { PhotoIconButton } from '@/posts/inputs/PhotoIconButton';
import { MODERATION_HINT } from '@/posts/inputs/TextAreaInput';
import { KeyboardAvoider } from '@/ui/keyboard/KeyboardAvoider';

import { BestShotWriteHeader } from './BestShotWriteHeader';
import { BrandRow } from './BrandRow';
import { PhotoHint } from './PhotoHint';
import { AddCarTagButton } from '../cars/AddCarTagButton';
import { usePickerResult } from '../fields/postFields';
import { TextAreaRow, TitleRow } from '../fields/textRows';
import { Toolbar } from '../fields/Toolbar';
import { ImagePreviewerList } from '../photos/ImagePreviewer';
import { usePhotoPicker } from '../photos/usePhotoPicker';
import { PostEditorContainer } from '../PostEditorContainer';

/** The screen on which members publish photos of their own cars. `CommunityWriteScreen` edits such posts later. */
export default function BestShotWriteScreen() {
  // The form is a separate component so that its hooks first run after the container has reset the
  // store. Hooks placed here would run before that.
  return (
    <PostEditorContainer>
      <PhotoPostForm />
    </PostEditorContainer>
  );
}

/** The header, the inputs and the toolbar of the screen. */
function PhotoPostForm() {
  const dispatch = useAppDispatch();
  // The hook also returns the permission dialog as an element, which this form has to render
  // itself.
  const { pickPhotos, permissionDialog } = usePhotoPicker(COMMUNITY_TOPIC_TYPE.bestshot);
  // Shared by the last text input, which fills the ref, and the space below it, which receives the
  // same ref.
  const lastInputRef = useRef<LastInputHandle>(null);

  // `PhotoHint` is positioned absolutely, so it takes no room beside the two buttons. The arrow
  // function around `pickPhotos` keeps arguments of the press handler from reaching it.
  const toolbar = (
    <Toolbar>
      <PhotoIconButton handlePress={() => pickPhotos()} />
      <AddCarTagButton />
      <PhotoHint />
    </Toolbar>
  );
  return (
    <View style={styles.screen}>
      <BestShotWriteHeader />
      <KeyboardAvoider bar={toolbar} contentContainerStyle={styles.content}>
        <BrandRow />
        <TitleRow field="title" title="제목" placeholder="제목을 입력해주세요." />
        <TextAreaRow ref={lastInputRef} field="content" title="내용" placeholder={MODERATION_HINT} />
        <ImagePreviewerList />
        <CarTagList
          carTagData={usePickerResult('carTagData')}
          isEditable
          handleCarTagDataClose={(key) => dispatch(handleCarTagDataCloseAction(key))}
        />
        <FormBottomSpace lastInputRef={lastInputRef} minHeight={100} />
      </KeyboardAvoider>
      {permissionDialog}
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: Colors.base.white },
  content: { flexGrow: 1 },
});

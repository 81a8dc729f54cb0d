import { useEffect, useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';

import { sendLogEvent } from '@/core/analytics/eventLog';
import { logAction } from '@/core/analytics/logAction';
import { isWeb } from '@/core/config/platformFlags';
import { useRouteParams } from '@/core/navigation/useRouteParams';
import { useAppSelector } from '@/core/state/store';
import { Colors } from '@/core/theme';
import { StoragePermissionPopup } from '@/posts/inputs/StoragePermissionPopup';
import { InputWithButton, LabeledInput } from '@/ui/inputs/TextInputs';
import { KeyboardAvoider } from '@/ui/keyboard/KeyboardAvoider';
import { CenterModal } from '@/ui/modals/CenterModal';
import { Popup } from '@/ui/overlays/Popup';
import { Toast } from '@/ui/overlays/Toast';
import { isUploading } from '@/ui/pictures/upload';

import { CafeCreateHeader } from './CafeCreateHeader';
import { CafeNoticeBox, CafePermissionRadio, CafeSubmitButtons, CafeThumbnailPicker } from './formParts';
import { getNewCafeMarkStorage, useCafeForm, useThumbnailPicker } from './useCafeForm';
import { useCreateCafe, useManageCafe } from './useCafeRequests';
import { useRenamePermission } from '../cafeQueries';
import { GENERIC_FAILURE } from '../cafeTexts';
import type { CafeInfo } from '../types';

const LONGEST = { title: 25, description: 60 };
const NO_CAFE: Partial<CafeInfo> = {};

/** Returns the cafe that the form edits: the one whose page was open when the user opened the form. */
function useEditedCafe(): Partial<CafeInfo> {
  // The store only contains the cafe that was opened last. The user can open another cafe above this form, so the form
  // remembers the edited cafe itself.
  const cafeInStore = useAppSelector(({ forum }) => forum.forumInfoData);
  const [editedCafe, setEditedCafe] = useState(cafeInStore);
  const isCafeUnknown = !editedCafe.id;
  const isSameCafe = isCafeUnknown || editedCafe.id === cafeInStore.id;
  // The edited cafe has just loaded, or was loaded again.
  const hasNewData = !!cafeInStore.id && cafeInStore !== editedCafe;
  if (isSameCafe && hasNewData) setEditedCafe(cafeInStore);
  return editedCafe;
}

const showLockedNamePopup = () =>
  Popup.show({
    title: '카페명 수정 불가 안내',
    description: '카페명은 3개월마다 수정 가능합니다.',
    rightButtonTitle: '확인',
  });

/** The form with which a user creates a cafe, and with which the owner edits or closes it. */
export default function CafeCreateScreen() {
  const { mode = 'create' } = useRouteParams<'CafeCreate'>();
  const isNew = mode === 'create';
  const heading = isNew ? '카페 만들기' : '카페 정보 수정';
  const editedCafe = useEditedCafe();
  const cafe = isNew ? NO_CAFE : editedCafe;
  const { isCreating, createCafe, openFoundCafe } = useCreateCafe();
  const fields = useCafeForm(cafe, openFoundCafe);
  const { form, changeField, isTitleChanged, isDescriptionChanged } = fields;
  const renamePermission = useRenamePermission(cafe.id);
  const [isPermissionPopupOpen, setIsPermissionPopupOpen] = useState(false);
  const openGallery = useThumbnailPicker(changeField, () => setIsPermissionPopupOpen(true));
  const isPictureUploading = isUploading({ imagePath: form.imagePath, imageId: form.uploadedImageId });
  const { isSending, saveCafeChanges, showCloseCafeDialog, showCancelClosureDialog } = useManageCafe();

  useEffect(() => {
    sendLogEvent({ braze: 'view_create_forum' }, { braze: { mode } });
    logAction(mode === 'create' ? 'view_cafe_create' : 'view_cafe_manage', heading);
  }, [heading, mode]);

  function pickThumbnail(): void {
    if (isNew) logAction('cafe_create_thumbnail_click', '썸네일 등록 클릭');
    else logAction('cafe_manage_thumbnail_click', '카페 썸네일 수정 클릭');
    openGallery();
  }

  /** Returns the `onPress` of a button. It calls `action` with the ID of the edited cafe. */
  const createPressHandler = (action: (cafeId: number) => void) => () => {
    if (cafe.id) action(cafe.id);
    // The cafe is unknown if the form was not opened from the page of a cafe, but by the browser's history, for
    // example.
    else Toast.show(GENERIC_FAILURE);
  };

  const isNameLocked = !isNew && !renamePermission.updatable;
  const lockedNameHint = isNameLocked
    ? ` (*3개월마다 수정 가능, 변경 가능일 ${renamePermission.updatable_date})`
    : '';
  // A changed name must be confirmed by the server, and a changed description must not be empty. A new cafe needs both,
  // so `isTitleChanged` and `isDescriptionChanged` are always true for it.
  const isEdited = isTitleChanged || isDescriptionChanged;
  const isComplete =
    (isEdited || !!form.imagePath) &&
    (!isTitleChanged || !!form.confirmedTitle) &&
    (!isDescriptionChanged || !!form.description);

  return (
    <View style={styles.screen}>
      <CafeCreateHeader
        title={heading}
        hasUnsavedInput={fields.hasInput}
        isSending={isCreating || isSending}
        onDiscard={isNew ? () => getNewCafeMarkStorage().write(null) : undefined}
      />
      <KeyboardAvoider>
        <CafeNoticeBox
          mode={mode}
          closingDay={cafe.deactivate_completed_dt}
          onPressReopen={createPressHandler(showCancelClosureDialog)}
        />
        <View style={styles.form}>
          <CafeThumbnailPicker
            thumbnailImage={form.imagePath || cafe.thumbnail}
            isUploading={isPictureUploading}
            onThumbnailUpload={pickThumbnail}
          />
          <View style={styles.name}>
            <InputWithButton
              label="카페 이름"
              guideLabel={`${fields.title.length}/${LONGEST.title}자 ${lockedNameHint}`}
              placeholder="카페명을 입력해주세요."
              maxLength={LONGEST.title}
              editable={mode !== 'closed' && !isNameLocked}
              // The user can't scroll in a locked input, so a long name needs several lines.
              multiline={isNameLocked}
              height={isNameLocked ? 'auto' : undefined}
              value={fields.title}
              onChangeText={(value) => changeField({ target: 'title', value })}
              buttonText="중복 확인"
              buttonActive={fields.canCheckTitle && !isNameLocked}
              onPressButton={fields.checkTitle}
              success={!!form.confirmedTitle && '사용 가능한 카페명입니다.'}
              error={fields.checkError}
              forbidden={fields.forbiddenError}
            />
            {isNameLocked && (
              <Pressable
                role="button"
                aria-label="카페명 수정 불가 안내"
                style={StyleSheet.absoluteFill}
                onPress={showLockedNamePopup}
              />
            )}
          </View>
          <LabeledInput
            multiline
            label="카페 소개"
            guideLabel={`${fields.description.length}/${LONGEST.description}자`}
            placeholder="카페를 간단하게 소개해주세요."
            maxLength={LONGEST.description}
            height={80}
            editable={mode !== 'closed'}
            value={fields.description}
            onChangeText={(value) => changeField({ target: 'description', value })}
          />
          {isNew && (
            <CafePermissionRadio
              selectedOption={form.permission}
              handleRadioButtonPress={(value) => changeField({ target: 'permission', value })}
            />
          )}
          <CafeSubmitButtons
            mode={mode}
            isEdited={isEdited}
            isTitleConfirmed={!!form.confirmedTitle}
            isComplete={isComplete}
            isUploading={isPictureUploading}
            handleSubmit={
              isNew ? () => createCafe(form) : createPressHandler((id) => saveCafeChanges(id, form))
            }
            handleClosePress={createPressHandler(showCloseCafeDialog)}
          />
        </View>
      </KeyboardAvoider>
      {!isWeb && (
        <CenterModal isShow={isPermissionPopupOpen} handleClose={() => setIsPermissionPopupOpen(false)}>
          <StoragePermissionPopup handleLeftPress={setIsPermissionPopupOpen} />
        </CenterModal>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: Colors.base.white },
  form: { margin: 20 },
  name: { marginBottom: 24 },
});

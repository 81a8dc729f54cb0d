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
import { newCafeMark, useCafeForm, useThumbnailUpload } from './useCafeForm';
import { useCreateCafe, useManageCafe } from './useCafeRequests';
import { useRenaming } from '../cafeQueries';
import { GENERIC_FAILURE } from '../cafeTexts';
import type { CafeInfo } from '../types';

const LONGEST = { title: 25, description: 60 };
const NO_CAFE: Partial<CafeInfo> = {};

/** The cafe whose page lies below. One that opens above the form takes its place in the store. */
function useManagedCafe(isNew: boolean): Partial<CafeInfo> {
  const held = useAppSelector(({ forum }) => forum.forumInfoData);
  const [own, setOwn] = useState(held);
  if (held.id && held !== own && (!own.id || held.id === own.id)) setOwn(held);
  return isNew ? NO_CAFE : own;
}

const refuseRenaming = () =>
  Popup.show({
    title: '카페명 수정 불가 안내',
    description: '카페명은 3개월마다 수정 가능합니다.',
    rightButtonTitle: '확인',
  });

/** Creates a cafe, or manages the one whose page lies below. */
export default function CafeCreateScreen() {
  const { mode = 'create' } = useRouteParams<'CafeCreate'>();
  const isNew = mode === 'create';
  const heading = isNew ? '카페 만들기' : '카페 정보 수정';
  const cafe = useManagedCafe(isNew);
  const { isCreating, createCafe, earlier } = useCreateCafe();
  const fields = useCafeForm(cafe, earlier);
  const { form, change, isTitleChanged, isDescriptionChanged } = fields;
  const renaming = useRenaming(cafe.id);
  const [isPermissionAsked, setIsPermissionAsked] = useState(false);
  const openGallery = useThumbnailUpload(change, () => setIsPermissionAsked(true));
  const isPictureComing = isUploading({ imagePath: form.imagePath, imageId: form.uploadedImageId });
  const { isSending, saveCafe, askToClose, askToReopen } = useManageCafe();

  useEffect(() => {
    sendLogEvent({ braze: 'view_create_forum' }, { braze: { mode } });
    logAction(mode === 'create' ? 'view_cafe_create' : 'view_cafe_manage', heading);
  }, [heading, mode]);

  function pickThumbnail(): void {
    if (isNew) logAction('cafe_create_thumbnail_click', '썸네일 등록 클릭');
    else logAction('cafe_manage_thumbnail_click', '카페 썸네일 수정 클릭');
    openGallery();
  }

  /** Only a hosted page or a browser's history can open this screen without a cafe. */
  const onCafe = (perform: (id: number) => void) => () =>
    cafe.id ? perform(cafe.id) : Toast.show(GENERIC_FAILURE);

  const isNameLocked = !isNew && !renaming.updatable;
  const lockedUntil = isNameLocked ? ` (*3개월마다 수정 가능, 변경 가능일 ${renaming.updatable_date})` : '';
  // In a new cafe both texts count as changed, so both are needed.
  const isEdited = isTitleChanged || isDescriptionChanged;
  const isComplete =
    (isEdited || !!form.imagePath) &&
    (!isTitleChanged || !!form.confirmedTitle) &&
    (!isDescriptionChanged || !!form.description);

  return (
    <View style={styles.screen}>
      <CafeCreateHeader
        title={heading}
        isBegun={fields.isBegun}
        isSending={isCreating || isSending}
        onDiscard={isNew ? () => newCafeMark().write(null) : undefined}
      />
      <KeyboardAvoider>
        <CafeNoticeBox
          mode={mode}
          closingDay={cafe.deactivate_completed_dt}
          onPressReopen={onCafe(askToReopen)}
        />
        <View style={styles.form}>
          <CafeThumbnailPicker
            thumbnailImage={form.imagePath || cafe.thumbnail}
            isUploading={isPictureComing}
            onThumbnailUpload={pickThumbnail}
          />
          <View style={styles.name}>
            <InputWithButton
              label="카페 이름"
              guideLabel={`${fields.title.length}/${LONGEST.title}자 ${lockedUntil}`}
              placeholder="카페명을 입력해주세요."
              maxLength={LONGEST.title}
              editable={mode !== 'closed' && !isNameLocked}
              // No caret leads to the end of a long name.
              multiline={isNameLocked}
              height={isNameLocked ? 'auto' : undefined}
              value={fields.title}
              onChangeText={(value) => change({ target: 'title', value })}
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
                onPress={refuseRenaming}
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
            onChangeText={(value) => change({ target: 'description', value })}
          />
          {isNew && (
            <CafePermissionRadio
              selectedOption={form.permission}
              handleRadioButtonPress={(value) => change({ target: 'permission', value })}
            />
          )}
          <CafeSubmitButtons
            mode={mode}
            isEdited={isEdited}
            isTitleConfirmed={!!form.confirmedTitle}
            isComplete={isComplete}
            isUploading={isPictureComing}
            handleSubmit={isNew ? () => createCafe(form) : onCafe((id) => saveCafe(id, form))}
            handleClosePress={onCafe(askToClose)}
          />
        </View>
      </KeyboardAvoider>
      {!isWeb && (
        <CenterModal isShow={isPermissionAsked} handleClose={() => setIsPermissionAsked(false)}>
          <StoragePermissionPopup handleLeftPress={setIsPermissionAsked} />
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

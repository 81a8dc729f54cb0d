import { StyleSheet, View } from 'react-native';

import { getFormattedDate } from '@/core/format';
import { Colors } from '@/core/theme';
import { EventButton } from '@/ui/buttons/EventButton';
import { FullWidthButton } from '@/ui/buttons/FullWidthButton';
import { CheckIcon } from '@/ui/icons/CheckIcon';
import { Icon } from '@/ui/icons/Icon';
import { Toast } from '@/ui/overlays/Toast';
import { UPLOAD_RUNNING } from '@/ui/pictures/upload';
import { UploadingOverlay } from '@/ui/pictures/UploadingOverlay';
import { Typography } from '@/ui/text/Typography';

import { CafeAvatar } from '../rows/CafeAvatar';
import { FORUM_PERMISSION_TYPE } from '../types';

/** `closed` means that the cafe will be closed in a few days. The owner can cancel that, but can't edit the cafe. */
type FormMode = 'create' | 'edit' | 'closed';

const IMAGE_WARNING =
  '불법물, 음란물, 저작권 등 타인의 권리 침해 및 명예를 훼손하는 이미지는 커뮤니티 이용규칙 및 관련법률에 의해 제재될 수 있습니다.';

type NoticeProps = { mode: FormMode; closingDay?: string | null; onPressReopen: () => void };

/** The notice at the top of the form. */
export function CafeNoticeBox({ mode, closingDay, onPressReopen }: NoticeProps) {
  if (mode === 'edit') return null;
  if (mode === 'create') {
    return (
      <View style={styles.notice}>
        <Typography.P12 color={Colors.base.grey600}>{IMAGE_WARNING}</Typography.P12>
      </View>
    );
  }
  // The cafe will be closed soon. The button cancels that.
  return (
    <View style={styles.notice}>
      {!!closingDay && (
        <Typography.P14 style={styles.closing}>
          {`해당 카페는 ${getFormattedDate(closingDay)}에 폐쇄될 예정입니다.`}
        </Typography.P14>
      )}
      <FullWidthButton text="폐쇄 취소하기" backgroundColor={Colors.base.grey900} onPress={onPressReopen} />
    </View>
  );
}

type PickerProps = { thumbnailImage?: string; isUploading: boolean; onThumbnailUpload: () => void };

/** Shows the picture of the cafe. A tap lets the user choose another one. */
export const CafeThumbnailPicker = ({ thumbnailImage, isUploading, onThumbnailUpload }: PickerProps) => (
  <EventButton aria-label="카페 사진 선택" style={styles.picker} onPress={onThumbnailUpload}>
    <CafeAvatar size={80} thumbnail={thumbnailImage} />
    {isUploading && <UploadingOverlay style={styles.uploading} />}
    <View style={styles.badge}>
      <Icon name="edit_badge" />
    </View>
  </EventButton>
);

const PERMISSIONS = [
  [FORUM_PERMISSION_TYPE.ALL, '전체', '누구나 게시글을 작성하고, 댓글을 달 수 있어요'],
  [
    FORUM_PERMISSION_TYPE.OWNER,
    '방장',
    '누구나 게시글을 보고 댓글을 달 수 있지만, 방장만 게시글을 작성할 수 있어요.',
  ],
] as const;

type RadioProps = { selectedOption: number; handleRadioButtonPress: (option: number) => void };

/** Lets the user choose who may write posts in the new cafe: all users, or only the owner. */
export const CafePermissionRadio = ({ selectedOption, handleRadioButtonPress }: RadioProps) => (
  <View role="radiogroup" aria-label="글작성 권한" style={styles.permissions}>
    <View style={styles.heading}>
      <Typography.L12>글작성 권한</Typography.L12>
      <Typography.L10 color={Colors.base.grey600}>{' * 만들기 완료 후 수정 불가'}</Typography.L10>
    </View>
    {PERMISSIONS.map(([option, name, explanation]) => (
      <EventButton
        key={option}
        accessibilityRole="radio"
        aria-checked={option === selectedOption}
        style={styles.option}
        onPress={() => handleRadioButtonPress(option)}
      >
        <CheckIcon isActive={option === selectedOption} />
        <View style={styles.optionTexts}>
          <Typography.D14>{name}</Typography.D14>
          <Typography.P12 color={Colors.base.grey600}>{explanation}</Typography.P12>
        </View>
      </EventButton>
    ))}
  </View>
);

type ButtonsProps = {
  mode: FormMode;
  /** True if the name or the description has changed. */
  isEdited: boolean;
  isTitleConfirmed: boolean;
  isComplete: boolean;
  /** True while the picture is being uploaded. The form can't be sent until then. */
  isUploading: boolean;
  handleSubmit: () => void;
  handleClosePress: () => void;
};

/** The buttons that create, save or close the cafe. */
export function CafeSubmitButtons(props: ButtonsProps) {
  const { mode, isEdited, isTitleConfirmed, isComplete, isUploading, handleSubmit, handleClosePress } = props;
  const isButtonActive = isComplete && !isUploading;
  if (mode === 'closed') return null;

  /** Runs if the user presses the submit button while it is grey. */
  function explainWhyNotSubmittable(): void {
    // A complete form can't be sent while its picture is uploading.
    if (isComplete) Toast.show(UPLOAD_RUNNING);
    else if (mode === 'edit' && !isEdited) Toast.show('수정 사항이 없습니다.');
    else if (!isTitleConfirmed) Toast.show('카페 이름 중복 확인해주세요.');
    else Toast.show('모든 항목을 입력해주세요.');
  }

  return (
    <View style={styles.buttons}>
      <FullWidthButton
        text={mode === 'create' ? '카페 만들기' : '수정하기'}
        backgroundColor={isButtonActive ? Colors.primary.red_kavrin : Colors.base.grey350}
        onPress={isButtonActive ? handleSubmit : explainWhyNotSubmittable}
      />
      {mode === 'edit' && (
        <EventButton style={styles.close} onPress={handleClosePress}>
          <Typography.L14 isBold color={Colors.base.grey600}>
            폐쇄하기
          </Typography.L14>
        </EventButton>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  notice: { gap: 12, paddingVertical: 14, paddingHorizontal: 20, backgroundColor: Colors.base.grey100 },
  closing: { textAlign: 'center' },
  picker: { alignSelf: 'center', marginBottom: 30 },
  uploading: { alignItems: 'center', justifyContent: 'center', padding: 0, borderRadius: 40 },
  badge: { position: 'absolute', right: 0, bottom: 0 },
  permissions: { marginTop: 24 },
  heading: { flexDirection: 'row', alignItems: 'center', marginBottom: 6 },
  option: { flexDirection: 'row', gap: 10, paddingVertical: 8 },
  optionTexts: { flex: 1 },
  buttons: { marginTop: 30, gap: 10 },
  close: {
    height: 42,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 4,
    backgroundColor: Colors.base.grey150,
  },
});

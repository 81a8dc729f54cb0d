/*
 * Builds the profile form from data in the store: the fields show the `user` slice, and edits go
 * back there through the hooks of `accountEditHooks`. The parent starts the first load and owns
 * the pickers and the deletion modal, which this code opens through callbacks. If the load fails,
 * a retry takes the place of the fields. Closing the form clears its data from the store.
 */
import { useEffect, useRef } from 'react';
import type { TextInputInstance } from 'react-native';

import { airbridgeEvent } from '@/core/analytics/eventLog';
import { AUTH_PHONE_MODE } from '@/core/config/constants';
import { useAppDispatch, useAppSelector } from '@/core/state/store';
import { useIsRunning } from '@/core/state/takeUnlessRunning';
import { Colors } from '@/core/theme';
import { FullWidthButton } from '@/ui/buttons/FullWidthButton';
import { LabeledInput } from '@/ui/inputs/TextInputs';
import { LoadFailure } from '@/ui/layout/LoadFailure';
import { useLoadingOverlay } from '@/ui/overlays/useLoadingOverlay';
import { useSending } from '@/ui/overlays/useSending';

import {
  useOnChangeModifyUser,
  useOnPressDuplicateNickname,
  useOnPressModifyUserInfo,
} from '../accountEditHooks';
import { MarginBottomBlock } from '../form/MarginBlocks';
import { TextLink, TextLinkPair } from '../form/TextLinks';
import { AuthenticatePhone } from '../phone/AuthenticatePhone';
import { NicknameField } from '../profile/NicknameField';
import { ProfileChoiceRow, GenderRow } from '../profile/ProfileRows';
import { useSignInAccount } from '../userQueries';
import {
  clearModifyUserAction,
  handleDuplicateNicknameRequestAction,
  handleUserInfoDataLoadAction,
} from '../userSlice';
import { checkAccountDeletableOrShowReason, logOut } from './logoutAndDeletion';
import { getPlatformImageUrl } from '../social/socialPlatforms';

/** Shows the e-mail address with which the member signs in. The field is empty until the server has returned it. */
function EmailRow() {
  // The account is separate from the form in the store. Saving sends only that form and the phone
  // number, so this row has no part in it.
  const account = useSignInAccount();
  return (
    <MarginBottomBlock>
      <LabeledInput
        label="이메일"
        placeholder=""
        editable={false}
        isShowClearBtn={false}
        value={account?.email}
        imageUrl={getPlatformImageUrl(account?.platform)}
      />
    </MarginBottomBlock>
  );
}

/** A link below the form, for logging out or for deleting the account. */
const AccountActionLink = ({ text, onPress }: { text: string; onPress: () => void }) => (
  <TextLink
    text={text}
    size="L12"
    color={Colors.base.grey600}
    events={[airbridgeEvent('edit_account_click', { action: text })]}
    onPress={onPress}
  />
);

/**
 * These callbacks carry no value. They only ask the parent to open a picker, and the rows show
 * whatever the store then holds.
 */
type Pickers = Record<'handleBirthClick' | 'handleResidenceClick' | 'handleBuyCountClick', () => void>;

/**
 * Without `handleDeleteAccountShowPress`, the deletion link still runs its check, but nothing
 * opens afterwards.
 */
type Props = Pickers & { handleDeleteAccountShowPress?: () => void };

/** The form for the member's profile, and below it the links for logging out and for deleting the account. */
export function AccountModifyForm({ handleDeleteAccountShowPress, ...pickers }: Props) {
  const dispatch = useAppDispatch();
  // A message in the store is the sign of a failed load. An empty one counts as no failure, and
  // the fields appear.
  const hasLoadingFailed = useAppSelector((state) => Boolean(state.user.userInfoErrorData.message));

  // This effect belongs here and not in `ProfileForm`, which also unmounts when a failed load
  // replaces the fields. There, the cleanup would run while the screen is still open.
  useEffect(() => {
    return () => {
      // The form's data is in the store. Clear it when the form closes.
      dispatch(clearModifyUserAction());
    };
  }, [dispatch]);

  const logout = useSending(logOut);
  // Pressing the link deletes nothing. It asks first if the deletion is allowed, and only then
  // calls the parent, which shows a modal to confirm it. If the answer is no, nothing more happens
  // here.
  const accountDeletion = useSending(async () => {
    const isAllowed = await checkAccountDeletableOrShowReason();
    if (isAllowed) handleDeleteAccountShowPress?.();
  });
  // Both actions share one overlay, which stays as long as either of them is running.
  useLoadingOverlay(logout.isSending || accountDeletion.isSending);

  // The two links are outside the condition, so members can log out even if their profile doesn't
  // load.
  return (
    <>
      {hasLoadingFailed ? (
        <LoadFailure
          text="회원 정보를 불러오지 못했습니다."
          onRetry={() => dispatch(handleUserInfoDataLoadAction())}
        />
      ) : (
        <ProfileForm {...pickers} />
      )}
      <TextLinkPair barColor={Colors.base.grey200} gap={14}>
        <AccountActionLink text="로그아웃" onPress={logout.send} />
        <AccountActionLink text="회원탈퇴" onPress={accountDeletion.send} />
      </TextLinkPair>
    </>
  );
}

/** The fields of the profile. The three `handle…Click` functions open the pickers for their fields. */
function ProfileForm({ handleBirthClick, handleResidenceClick, handleBuyCountClick }: Pickers) {
  const form = useAppSelector((state) => state.user.user);
  // `loadedProfile` is kept apart from the edited form. Comparing the two shows if the typed
  // nickname is the one the member already has.
  const currentNickname = useAppSelector((state) => state.user.loadedProfile?.nickname);
  const nicknameError = useAppSelector((state) => state.user.error.nickname);
  // "Next" on the keyboard moves from the name to the nickname. With `submitBehavior="submit"`,
  // the name field doesn't lose the focus by itself, so the keyboard stays open in between.
  const nicknameRef = useRef<TextInputInstance>(null);
  // Takes only the fields that change. If a nickname has passed the duplicate check and the member
  // types another letter, this also resets `isNotDuplicateNickname` to false.
  const changeFields = useOnChangeModifyUser();
  const checkNickname = useOnPressDuplicateNickname();
  const isChecking = useIsRunning(handleDuplicateNicknameRequestAction);
  // The phone number comes from the `authenticatePhone` slice and not from `form`, so saving
  // combines two parts of the store.
  const saveProfile = useOnPressModifyUserInfo();

  // The birth row shows the stored value itself, or an empty text if there is none. Residence and
  // buy count show the label of the choice instead.
  return (
    <>
      <EmailRow />
      <MarginBottomBlock>
        <AuthenticatePhone mode={AUTH_PHONE_MODE.MODIFY} />
      </MarginBottomBlock>
      <MarginBottomBlock>
        <LabeledInput
          label="이름"
          placeholder="본명을 입력해주세요."
          autoComplete="name"
          returnKeyType="next"
          submitBehavior="submit"
          value={form.name}
          onChangeText={(name) => changeFields({ name })}
          onSubmitEditing={() => nicknameRef.current?.focus()}
        />
      </MarginBottomBlock>
      <MarginBottomBlock>
        <NicknameField
          ref={nicknameRef}
          nickname={form.nickname}
          isCurrentNickname={form.nickname === currentNickname}
          isAvailable={form.isNotDuplicateNickname}
          isChecking={isChecking}
          error={nicknameError}
          onChange={(nickname) => changeFields({ nickname })}
          onCheckDuplicate={checkNickname}
        />
      </MarginBottomBlock>
      <ProfileChoiceRow field="birth" value={form.birth.value ?? ''} onPress={handleBirthClick} />
      <ProfileChoiceRow field="residence" value={form.residence.label} onPress={handleResidenceClick} />
      <ProfileChoiceRow field="buyCount" value={form.buyCount.label} onPress={handleBuyCountClick} />
      <GenderRow />
      <MarginBottomBlock>
        <FullWidthButton text="수정하기" onPress={saveProfile} />
      </MarginBottomBlock>
    </>
  );
}

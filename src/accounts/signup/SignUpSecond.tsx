/*
 * Renders the profile fields of a sign-up and starts its submission. The values live in the
 * sign-up form of the store: the inputs write to it through one change function, and every render
 * reads them back, so the page keeps no copy of its own. Pressing the last button collects the
 * request data, then dispatches the guest check, which comes before the actual sign-up request.
 * The button stays disabled until the nickname has passed its duplicate check and the required
 * fields are filled.
 */
import { useRef } from 'react';
import type { TextInputInstance } from 'react-native';

import { KAKAO } from '@/core/config/constants';
import { useIsRunning } from '@/core/state/takeUnlessRunning';
import { FullWidthButton } from '@/ui/buttons/FullWidthButton';
import { LabeledInput } from '@/ui/inputs/TextInputs';
import { useLoadingOverlay } from '@/ui/overlays/useLoadingOverlay';
import { useSending } from '@/ui/overlays/useSending';

import { useLogClick, useLogView } from './signUpEvents';
import {
  useIsActiveSignUpSecondSubmit,
  useOnChangeSignUpForm,
  useOnPressDuplicateNickname,
  useOnPressSubmitSignUp,
  useSignUpError,
  useSignUpForm,
} from './signUpFormHooks';
import { useStorePlatformEmailOnFocus, useSignUpParams, useCollectSubmitData } from './signUpParams';
import {
  requestCheckDuplicateNicknameAction,
  requestCheckGuestAction,
  requestSubmitSignUpFormAction,
} from './signupSlice';
import { MarginBottomBlock } from '../form/MarginBlocks';
import { NicknameField } from '../profile/NicknameField';
import { ProfileChoiceRow, GenderRow } from '../profile/ProfileRows';

/**
 * Both callbacks only ask the parent to open a picker. They return no value: the chosen birth year
 * and car count arrive through the form in the store.
 */
type Props = { handleBirthClick: () => void; handleBuyCountClick: () => void };

/** The second page of the sign-up: the profile of the new member. */
export function SignUpSecond({ handleBirthClick, handleBuyCountClick }: Props) {
  // `platform` is undefined in a sign-up by e-mail. That differs from `KAKAO`, so such a user sees
  // all the fields.
  const { from, platform } = useSignUpParams();
  const { name, nickname, isNotDuplicateNickname, birth, buyCount } = useSignUpForm();
  const error = useSignUpError();
  const nameRef = useRef<TextInputInstance>(null);
  // Lets the "next" key of the name field move the focus to the nickname.
  const nicknameRef = useRef<TextInputInstance>(null);
  // Pass only the fields that changed, as they are merged into the form. Changing an already
  // checked nickname to other text also resets `isNotDuplicateNickname`, which disables the submit
  // button until the new nickname has been checked.
  const change = useOnChangeSignUpForm();
  const checkNickname = useOnPressDuplicateNickname(from);
  const isChecking = useIsRunning(requestCheckDuplicateNicknameAction);
  const isLookingForGuest = useIsRunning(requestCheckGuestAction);
  const isSubmitting = useIsRunning(requestSubmitSignUpFormAction);
  // The gender isn't part of this condition, so the button can be enabled whatever `GenderRow`
  // shows.
  const canSubmit = useIsActiveSignUpSecondSubmit(platform);
  const collectSubmitData = useCollectSubmitData();
  const submitSignUp = useOnPressSubmitSignUp();
  const logClick = useLogClick();
  // A sign-up with Kakao needs only the nickname and the number of cars that the user has bought.
  const asksForPersonalData = platform !== KAKAO;
  useStorePlatformEmailOnFocus();

  useLogView('view_signup_page2', '회원가입 2페이지 화면');

  const { isSending: isPreparing, send: collectDataAndSubmit } = useSending(async () => {
    // Logged before the `await`, so that the click is recorded even if collecting the data fails.
    logClick('signup_page2_next_click', '회원가입 2페이지 완료 클릭');
    const request = await collectSubmitData();
    // The phone number isn't passed here, because `submitSignUp` reads it from the phone
    // verification state.
    submitSignUp(request.deviceId, request.from, request.platform);
  });
  // The three flags follow the submission in order: collecting the data, the guest check and the
  // sign-up request. The nickname check is left out, since its field shows its own progress.
  useLoadingOverlay(isPreparing || isLookingForGuest || isSubmitting);

  return (
    <>
      {asksForPersonalData && (
        <MarginBottomBlock>
          <LabeledInput
            inputRef={nameRef}
            label="이름"
            placeholder="본명을 입력해주세요."
            autoComplete="name"
            returnKeyType="next"
            submitBehavior="submit"
            value={name}
            onChangeText={(text) => change({ name: text })}
            onSubmitEditing={() => nicknameRef.current?.focus()}
          />
        </MarginBottomBlock>
      )}
      <MarginBottomBlock>
        <NicknameField
          ref={nicknameRef}
          nickname={nickname}
          isAvailable={isNotDuplicateNickname}
          isChecking={isChecking}
          error={error.nickname}
          onChange={(text) => change({ nickname: text })}
          onCheckDuplicate={checkNickname}
        />
      </MarginBottomBlock>
      {asksForPersonalData && (
        <ProfileChoiceRow field="birth" value={birth.value} onPress={handleBirthClick} />
      )}
      <ProfileChoiceRow field="buyCount" value={buyCount.label} onPress={handleBuyCountClick} />
      {asksForPersonalData && <GenderRow />}
      <FullWidthButton text="완료" disabled={!canSubmit} onPress={collectDataAndSubmit} />
    </>
  );
}

import { useState } from 'react';

import {
  PHONE_CODE_LENGTH,
  PHONE_CODE_LIFETIME_SECONDS,
  hasPhoneLength,
} from '@/accounts/phone/authenticatePhoneSlice';
import { useCodeCountdown } from '@/accounts/phone/useCodeCountdown';
import { sendLogEvent } from '@/core/analytics/eventLog';
import { REQUEST_AUTH_NUMBER, REQUEST_AUTHENTICATE, V7, V7_2 } from '@/core/api/apiPaths';
import { apiClient, type MainApiEnvelope } from '@/core/api/http';
import { getRefusal, createRefusalError } from '@/core/api/requestFailure';
import { sendWithoutRepeating } from '@/core/api/sending';
import { AUTH_PHONE_MODE } from '@/core/config/constants';
import { settings } from '@/core/config/settings';
import { openExternalLink } from '@/integrations/pages/openOutside';
import { Popup } from '@/ui/overlays/Popup';
import { createRefusalMessage, showFailure } from '@/ui/overlays/showFailure';
import { Toast } from '@/ui/overlays/Toast';
import { useSending } from '@/ui/overlays/useSending';

// Values of the server's field `error_code`. The first two are no errors, but mean success.
const CODE_SENT = 200;
const CODE_MATCHES = 201;
const NUMBER_REFUSED = 404;

/** The fields for the phone number and its verification, as they are before the user has entered a number. */
const NO_NUMBER = {
  phone: '',
  phoneError: '',
  isCodeSent: false,
  isVerified: false,
  remaining: PHONE_CODE_LIFETIME_SECONDS,
  codeSentAt: undefined as number | undefined,
};
const EMPTY_FORM = { ...NO_NUMBER, code: '', codeError: '', isCodeComplete: false, hasConsent: false };

// For requests without an answer. Nobody knows then whether the code was sent, or whether it was accepted.
const CODE_MAYBE_SENT =
  '인증번호가 발송되었는지 확인하지 못했습니다. 문자가 오지 않으면 번호를 다시 입력해 주세요.';
const CODE_MAYBE_ACCEPTED = '인증 결과를 확인하지 못했습니다. 다시 인증해 주세요.';

const describeRefusal = createRefusalMessage('에러가 발생했습니다.');

type Success = (reply: MainApiEnvelope) => boolean;

/** Sends a POST request. Rejects unless `isSuccess` accepts the reply, because a refusal may also have status 200. */
const post = (path: string, body: object, isSuccess: Success) =>
  sendWithoutRepeating(async () => {
    const reply = await apiClient.post<MainApiEnvelope | null>(path, body);
    if (!reply.data || !isSuccess(reply.data)) throw createRefusalError(reply);
  });

/**
 * The state of the form in which an invited friend verifies a phone number and registers it for the gift. `referral` is
 * the code of the invitation.
 */
export function useInvitedForm(referral: string | undefined) {
  const [form, setForm] = useState(EMPTY_FORM);
  const updateForm = (changes: Partial<typeof EMPTY_FORM>) =>
    setForm((before) => ({ ...before, ...changes }));
  const { phone, code, codeSentAt, isVerified } = form;

  useCodeCountdown(isVerified ? undefined : codeSentAt, (left) =>
    updateForm({ remaining: Math.max(left, 0) }),
  );

  // The error disappears when the number is no longer complete, because the user is correcting it.
  const typePhone = (typed: string) =>
    updateForm(hasPhoneLength(typed) ? { phone: typed } : { phone: typed, phoneError: '' });

  const codeRequest = useSending(async () => {
    const body = { phone, mode: AUTH_PHONE_MODE.SIGN_UP };
    // Lets the user enter the code, and starts its countdown.
    const startCodeEntry = (codeError: string) =>
      updateForm({
        phone, // The user may have typed another number since the press.
        isCodeSent: true,
        codeSentAt: performance.now(),
        codeError,
      });
    try {
      await post(`${V7}/${REQUEST_AUTH_NUMBER}`, body, ({ error_code }) => error_code === CODE_SENT);
      startCodeEntry('');
    } catch (failure) {
      const refusal = getRefusal(failure);
      if (refusal) updateForm({ phoneError: describeRefusal(refusal) });
      else startCodeEntry(CODE_MAYBE_SENT); // The server's answer was lost, but the SMS may still arrive.
    }
  });

  /** Requests a code by SMS. */
  function requestCode(): void {
    updateForm({ phoneError: '' });
    // A number with 050 only forwards calls to another number, and is not accepted.
    const isForwardingNumber = phone.startsWith('050');
    if (isForwardingNumber) Toast.show('안심번호가 아닌 실제 휴대폰 번호를 입력해주세요.');
    else codeRequest.send();
  }

  const verification = useSending(async () => {
    const body = { phone, number: Number(code) };
    try {
      await post(`${V7}/${REQUEST_AUTHENTICATE}`, body, ({ error_code }) => error_code === CODE_MATCHES);
      updateForm({ isVerified: true, isCodeComplete: false, codeError: '' });
    } catch (failure) {
      const refusal = getRefusal(failure);
      if (refusal) updateForm({ isCodeComplete: false, codeError: describeRefusal(refusal) });
      else updateForm({ codeError: CODE_MAYBE_ACCEPTED }); // The user can send the same code again.
    }
  });

  const registration = useSending(async () => {
    sendLogEvent({ braze: 'point_use_click' }, { braze: { action: '앱에서 포인트 사용하기 클릭' } });
    try {
      await post(`${V7_2}/referral/register`, { phone, code: referral }, ({ message }) => message === 'OK');
      openExternalLink(settings.pointLinks.app);
      sendLogEvent({ braze: 'phone_number_done_click' }, { braze: { action: '번호 접수 완료' } });
    } catch (failure) {
      const refusal = getRefusal(failure);
      if (refusal?.data?.error_code !== NUMBER_REFUSED) return showFailure(failure, describeRefusal);
      Popup.show({
        description: `${refusal.data.message ?? ''}\n다른 번호를 입력해주세요.`,
        rightButtonTitle: '확인',
        rightButtonPressed: () => setForm(EMPTY_FORM),
      });
    }
  });

  return {
    ...form,
    isPhoneValid: hasPhoneLength(phone),
    isReady: form.hasConsent && isVerified,
    typePhone,
    typeCode: (text: string) => updateForm({ code: text, isCodeComplete: text.length === PHONE_CODE_LENGTH }),
    setConsent: (hasConsent: boolean) => updateForm({ hasConsent }),
    requestCode,
    isRequestingCode: codeRequest.isSending,
    changeNumber: () => updateForm({ ...NO_NUMBER, codeError: '' }),
    checkCode: verification.send,
    isChecking: verification.isSending,
    register: registration.send,
    isRegistering: registration.isSending,
  };
}

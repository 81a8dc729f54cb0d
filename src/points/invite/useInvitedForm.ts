import { useEffect, useState } from 'react';

import { sendLogEvent } from '@/core/analytics/eventLog';
import { REQUEST_AUTH_NUMBER, REQUEST_AUTHENTICATE, V7, V7_2 } from '@/core/api/apiPaths';
import type { MainApiEnvelope } from '@/core/api/http';
import { nowOrNever, useMutationApi } from '@/core/api/query';
import { AUTH_PHONE_MODE } from '@/core/config/constants';
import { settings } from '@/core/config/settings';
import { hasPhoneLength, toPhoneDigits } from '@/core/utils';
import { openOutside } from '@/integrations/pages/outside';
import { showLoadError } from '@/integrations/pages/pageToasts';
import { Popup } from '@/ui/overlays/Popup';
import { Toast } from '@/ui/overlays/Toast';

export const CODE_LENGTH = 4;
const CODE_SECONDS = 180;
const CODE_SENT = 200;
const CODE_MATCHES = 201;
const NUMBER_REFUSED = 404;

/** No number, and nothing that has been done with one. */
const NO_NUMBER = {
  phone: '',
  phoneError: '',
  isCodeSent: false,
  isVerified: false,
  remaining: CODE_SECONDS,
};
const BLANK = { ...NO_NUMBER, code: '', codeError: '', isCodeComplete: false, hasConsent: false };

const usePost = () =>
  useMutationApi<MainApiEnvelope>({ requestConfig: { method: 'POST' }, queryConfig: nowOrNever });

/** The friend proves a phone number, and has it noted for the invitation with the code `referral`. */
export function useInvitedForm(referral: string | undefined) {
  const [form, setForm] = useState(BLANK);
  const change = (changes: Partial<typeof BLANK>) => setForm((before) => ({ ...before, ...changes }));
  const codeRequest = usePost();
  const check = usePost();
  const registration = usePost();
  const { phone, code, isCodeSent, isVerified } = form;

  useEffect(() => {
    if (!isCodeSent || isVerified) return;
    // By the clock: timers rest while the friend reads the message in another app.
    const start = Date.now();
    const ticking = setInterval(() => {
      const remaining = Math.max(CODE_SECONDS - Math.round((Date.now() - start) / 1000), 0);
      setForm((before) => ({ ...before, remaining }));
      if (remaining === 0) clearInterval(ticking);
    }, 1000);
    return () => clearInterval(ticking);
  }, [isCodeSent, isVerified]);

  function typePhone(text: string): void {
    const digits = toPhoneDigits(text);
    change({ phone: digits, ...(!hasPhoneLength(digits) && { phoneError: '' }) });
  }

  function requestCode(): void {
    change({ phoneError: '' });
    if (phone.startsWith('050')) {
      Toast.show('안심번호가 아닌 실제 휴대폰 번호를 입력해주세요.');
      return;
    }
    codeRequest.mutate(
      { url: `${V7}/${REQUEST_AUTH_NUMBER}`, body: { phone, mode: AUTH_PHONE_MODE.SIGN_UP } },
      {
        // The field locks on the number that got the code, whatever has been typed since.
        onSuccess: (reply) => {
          if (!reply) return showLoadError();
          change(
            reply.error_code === CODE_SENT
              ? { phone, isCodeSent: true }
              : { phoneError: reply.message ?? '' },
          );
        },
      },
    );
  }

  function changeNumber(): void {
    check.reset(); // A late answer about the former number must not vouch for the next.
    change(NO_NUMBER);
  }

  function checkCode(): void {
    // The code is spent by its first check: a second one would be refused.
    if (check.isPending) return;
    check.mutate(
      { url: `${V7}/${REQUEST_AUTHENTICATE}`, body: { phone, number: Number(code) } },
      {
        onSuccess: (reply) => {
          // The code is still there, and can be sent again.
          if (!reply) return showLoadError();
          const matches = reply.error_code === CODE_MATCHES;
          const codeError = matches ? '' : (reply.message ?? '');
          change({ isVerified: matches, isCodeComplete: false, codeError });
        },
      },
    );
  }

  function register(): void {
    sendLogEvent({ braze: 'point_use_click' }, { braze: { action: '앱에서 포인트 사용하기 클릭' } });
    registration.mutate(
      { url: `${V7_2}/referral/register`, body: { phone, code: referral } },
      {
        onSuccess: (reply) => {
          if (reply?.error_code === NUMBER_REFUSED) {
            Popup.show({
              description: `${reply.message ?? ''}\n다른 번호를 입력해주세요.`,
              rightButtonTitle: '확인',
              rightButtonPressed: () => setForm(BLANK),
            });
          } else if (reply?.message === 'OK') {
            openOutside(settings.pointLinks.app);
            sendLogEvent({ braze: 'phone_number_done_click' }, { braze: { action: '번호 접수 완료' } });
          } else if (reply?.message) Toast.show(reply.message);
          else showLoadError();
        },
      },
    );
  }

  return {
    ...form,
    isPhoneValid: hasPhoneLength(phone),
    isReady: form.hasConsent && isVerified,
    typePhone,
    typeCode: (text: string) => change({ code: text, isCodeComplete: text.length === CODE_LENGTH }),
    setConsent: (hasConsent: boolean) => change({ hasConsent }),
    requestCode,
    changeNumber,
    checkCode,
    register,
  };
}

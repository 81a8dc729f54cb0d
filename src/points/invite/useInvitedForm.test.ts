/*
 * Runs the real hook against the project's test service and loses one answer per step: code
 * request, verification and registration. In each case the service has already done its work, so
 * the test shows what the friend sees when the outcome is unknown and how the form gets going
 * again.
 */
import { act, renderHook, waitFor } from '@testing-library/react-native';

import * as outside from '@/integrations/pages/openOutside';
import { UNKNOWN_OUTCOME_TEXT } from '@/ui/overlays/showFailure';
import { Toast } from '@/ui/overlays/Toast';
import { phoneCodes } from '@service/features/phoneCodes';
import { referrals } from '@service/features/referrals';
import { codeSentTo } from '@service/sms';
import { runService } from '@test/service';
import '@/shell/store';

import { useInvitedForm } from './useInvitedForm';

const PHONE = '01012345678';
/**
 * `delete` returns true only for a path that is still in the set, and removes it, so a repeated
 * request is answered normally.
 */
const lost = new Set<string>();
const service = runService({
  overrides: [...phoneCodes, ...referrals].map((route) => ({
    ...route,
    // The answer to the first request for each path in `lost` never arrives.
    handle: async (request) => ({ ...(await route.handle(request)), isCutOff: lost.delete(route.path) }),
  })),
});

const toast = jest.spyOn(Toast, 'show');
const openOutside = jest.spyOn(outside, 'openExternalLink').mockImplementation();

test('the form says if an answer is lost, and the friend can then try again and register', async () => {
  const { result } = renderHook(() => useInvitedForm('KVR0037B'));
  // Reads the code at the moment of the call, so after a second request it types the newer one.
  const typeCode = () => act(async () => result.current.typeCode(codeSentTo(service.current, PHONE)));
  async function requestCode(): Promise<void> {
    act(() => result.current.typePhone(PHONE));
    act(() => result.current.requestCode());
    await waitFor(() => expect(result.current.isCodeSent).toBe(true));
  }
  const check = async () => {
    // Two presses before a render. A second request would get a real answer, since only one is cut
    // off, and would disturb the error expected below.
    act(() => [result.current.checkCode(), result.current.checkCode()].at(-1));
    await waitFor(() => expect(result.current.isChecking).toBe(false));
  };

  lost.add('v7/app/auth/phone/code').add('v7/app/auth/phone/verification').add('v7.2/referral/register');
  await requestCode();
  expect(result.current.codeError).toContain('발송되었는지 확인하지 못했습니다');
  await typeCode();
  await check();
  expect(result.current).toMatchObject({ isVerified: false, isCodeComplete: true });
  expect(result.current.codeError).toContain('인증 결과를 확인하지 못했습니다');
  // The service had accepted the code although its answer was lost, so sending it again is refused
  // as expired.
  await check();
  expect(result.current.codeError).toContain('만료된');

  act(() => result.current.changeNumber());
  await requestCode();
  await typeCode();
  await check();
  expect(result.current).toMatchObject({ isVerified: true, codeError: '' });

  act(() => result.current.register());
  await waitFor(() => expect(toast).toHaveBeenCalledWith(UNKNOWN_OUTCOME_TEXT));
  expect(openOutside).not.toHaveBeenCalled();
  // The first registration must have ended before the next press.
  await waitFor(() => expect(result.current.isRegistering).toBe(false));
  act(() => result.current.register());
  await waitFor(() => expect(openOutside).toHaveBeenCalledTimes(1));
});

import type { Page } from 'playwright-core';

import { whenLoaded } from './appPage.mts';
import { createRoute, answerWithResult } from '../service/http';
import { endSessions } from '../service/members';
import { createRemoteVariables } from '../service/remoteVariables';

type Service = Parameters<typeof endSessions>[0];

export const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).last();

export async function submitLogin(
  page: Page,
  email = 'hong@example.com',
  password = 'abcd123!',
): Promise<void> {
  await page.getByLabel('이메일을 입력해주세요.').fill(email);
  await page.getByLabel('비밀번호를 입력해주세요.').fill(password);
  await page.keyboard.press('Enter');
}

/**
 * Lets all sessions expire, and then presses a button whose request opens the login. The screen must have loaded before:
 * otherwise one of its own requests would open the login first.
 */
export async function expireSessionAndPress(page: Page, service: Service, name: string): Promise<void> {
  await whenLoaded(page);
  endSessions(service);
  await button(page, name).click();
}

/** Signs in at the login that the app opens above the current screen when the session has expired. */
export async function signInAgain(
  page: Page,
  ...account: [email?: string, password?: string]
): Promise<void> {
  await page.getByLabel('이메일을 입력해주세요.').waitFor();
  // While the editor sends a post, an overlay covers the editor, and has the focus until it has disappeared.
  await page.getByLabel('전송 중').waitFor({ state: 'detached' });
  await submitLogin(page, ...account);
  await button(page, '로그인').waitFor({ state: 'detached' });
}

/**
 * An override for the stand-in service that turns the social login on. The app then opens the page with all ways to log in,
 * instead of the login by e-mail.
 */
export const socialLoginOn = createRoute('device', 'POST', 'api/orvik/device/check-in', (request) => {
  const variable = createRemoteVariables(request);
  variable.myPage.socialLogin.enabled = true;
  return answerWithResult({ deviceId: 'device-1', isSigned: true, variable });
});

import { getOpenScreens, setOpenScreens } from './navigation';
import { POLICY } from './routeNames';

export const POLICY_TITLES = {
  privacyUsage: '개인정보의 수집·이용 약관',
  privacy: '개인정보 처리방침',
  communityPolicy: '커뮤니티 이용규칙',
  service: '서비스 이용 약관',
  third: '제 3자 제공동의',
  location: '위치 기반 서비스 이용약관',
} as const;

export type PolicyKey = keyof typeof POLICY_TITLES;

export const isPolicyKey = (key: string): key is PolicyKey => Object.hasOwn(POLICY_TITLES, key);

/** Opens the screen that shows a legal text. */
export function openPolicy(key: PolicyKey): void {
  // The key of the route says which text to show. `navigate` can't set a key, but `setOpenScreens` can.
  const otherScreens = getOpenScreens().filter(({ name }) => name !== POLICY);
  setOpenScreens([...otherScreens, { key, name: POLICY }]);
}

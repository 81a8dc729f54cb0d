import { Keyboard } from 'react-native';

import { CERTIFICATION } from '@/core/api/apiPaths';
import { getHost } from '@/core/config/environment';
import { navigate } from '@/core/navigation/navigation';
import { WEB } from '@/core/navigation/routeNames';
import { openKakaoChannel } from '@/integrations/pages/openOutside';
import { Popup } from '@/ui/overlays/Popup';

import { MyCarPriceConsentLinks } from './MyCarPriceConsentLinks';
import { OwnerNameGuide } from './OwnerNameGuide';
import { click_events } from '../eventDescriptors';

/** Explains how to enter the name of the company that owns the car. */
export function showOwnerNameGuide(): void {
  Keyboard.dismiss();
  Popup.show({
    title: '리스 또는 법인 회사명 입력 안내',
    contents: () => <OwnerNameGuide />,
    leftButtonTitle: '닫기',
    rightButtonTitle: '카카오톡 문의',
    rightButtonPressed: openKakaoChannel,
  });
}

/** Asks members to verify their identity. They have to do this once, before the first lookup. */
export const askForIdentityCheck = () =>
  Popup.show({
    title: '본인 확인 안내',
    description: '개인정보 보호정책에 따라 내 차 시세 조회 시 본인확인(최초 1회)이 필요합니다.',
    leftButtonTitle: '다음에 하기',
    rightButtonTitle: '인증하기',
    rightButtonPressed: () => navigate(WEB, { title: '본인인증', url: `${getHost()}/${CERTIFICATION}` }),
  });

/** Asks for the consents that a lookup needs. They are not stored, so the form asks before every lookup. */
export const askForConsents = (onAgree: () => void) =>
  Popup.show({
    title: '시세 확인을 위한 약관 동의',
    contents: () => <MyCarPriceConsentLinks />,
    leftButtonTitle: '닫기',
    leftButtonClickEvents: [click_events['mycarPriceAlrtClick팝업 닫기 버튼']],
    rightButtonTitle: '동의하고 시작하기',
    rightButtonClickEvents: [click_events['mycarPriceAlrtClick동의하고 시작하기 버튼']],
    rightButtonPressed: onAgree,
  });

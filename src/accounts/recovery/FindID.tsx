import { StyleSheet, View } from 'react-native';

import { logAction } from '@/core/analytics/logAction';
import { APPLE, AUTH_PHONE_MODE, KAKAO, KAVRIN } from '@/core/config/constants';
import { navigate, navigateToLogin } from '@/core/navigation/navigation';
import { AUTH, FIND_PASSWORD } from '@/core/navigation/routeNames';
import { Colors } from '@/core/theme';
import { useRemoteVariables } from '@/integrations/device/useRemoteVariables';
import { FullWidthButton } from '@/ui/buttons/FullWidthButton';
import { Typography } from '@/ui/text/Typography';

import { AccountRow } from '../form/AccountRow';
import { MarginBottomBlock } from '../form/MarginBlocks';
import { AuthenticatePhone } from '../phone/AuthenticatePhone';
import { AppleLoginButton } from '../social/AppleLoginButton';
import { KakaoLoginButton } from '../social/KakaoLoginButton';
import type { FoundAccount } from '../userApi';
import { useOnPhoneVerified, type VerifiedPhoneHandler } from './useOnPhoneVerified';

type Props = {
  /** The member's e-mail address. It is an empty text during the search, and null if the member has no address. */
  userID: string | null;
  platformInfo: FoundAccount[];
  onPressFindID: VerifiedPhoneHandler;
};

/** The search for a forgotten ID. First verifies the phone number, and then lists the accounts with that number. */
export function FindID({ userID, platformInfo, onPressFindID }: Props) {
  const heading = <Typography.H22 role="heading">아이디 찾기</Typography.H22>;
  const isSearching = userID === '';
  if (isSearching) {
    return (
      <>
        <MarginBottomBlock>{heading}</MarginBottomBlock>
        <PhoneVerification onVerified={onPressFindID} />
      </>
    );
  }
  return (
    <>
      {heading}
      <Typography.L14 color={Colors.base.grey600} style={styles.lead}>
        회원님이 가입하신 정보입니다.
      </Typography.L14>
      <View role="list" style={styles.accounts}>
        {platformInfo.map((account, index) => (
          <View key={index} role="listitem" style={index > 0 && styles.divided}>
            <AccountRow {...account} />
          </View>
        ))}
      </View>
      <FoundAccountButtons accounts={platformInfo} />
    </>
  );
}

/** The fields with which the user verifies a phone number. Calls `onVerified` after that. */
function PhoneVerification({ onVerified }: { onVerified: VerifiedPhoneHandler }) {
  // Don't move this hook into `FindID`, which stays open after the search. The user may continue to the search for a
  // forgotten password, and verify a phone number there. The hook must not react to that.
  const failureMessage = useOnPhoneVerified(onVerified, () => '아이디를 불러오지 못했습니다.');
  return (
    <>
      <AuthenticatePhone mode={AUTH_PHONE_MODE.FIND_EMAIL} />
      {failureMessage}
    </>
  );
}

/** The buttons below the found accounts: the user can sign in, or search for a forgotten password. */
function FoundAccountButtons({ accounts }: { accounts: FoundAccount[] }) {
  const { enabled: isSocialLogin } = useRemoteVariables().variables.myPage.socialLogin;
  // If the only account is a social one, the user can sign in with it at once.
  const onlyPlatform = accounts.length === 1 ? accounts[0]?.platform : undefined;
  if (onlyPlatform === KAKAO) return <KakaoLoginButton />;
  if (onlyPlatform === APPLE) return <AppleLoginButton />;

  const isEmailOnly = onlyPlatform === KAVRIN;
  // Without an address, the login and the password search expect `false`.
  const email = accounts.findLast((account) => account.platform === KAVRIN && account.email)?.email ?? false;
  const logClick = (action: string) =>
    logAction('find_id_result_click', action, { type: isEmailOnly ? '이메일' : '소셜 두개 이상' });

  function openLoginWithEmail(): void {
    logClick('로그인 하기');
    navigateToLogin(navigate, isSocialLogin, { email, from: 'find_id' });
  }

  function openPasswordSearch(): void {
    logClick('비밀번호 찾기');
    navigate(AUTH, { screen: FIND_PASSWORD, params: { email } });
  }

  return (
    <View style={styles.buttons}>
      <FullWidthButton text="로그인 하기" onPress={openLoginWithEmail} />
      {isEmailOnly && (
        <FullWidthButton
          text="비밀번호 찾기"
          color={Colors.base.grey800}
          backgroundColor={Colors.base.grey200}
          onPress={openPasswordSearch}
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  lead: { marginTop: 8 },
  accounts: { marginVertical: 20 },
  divided: { borderTopWidth: 1, borderTopColor: Colors.base.grey200 },
  buttons: { rowGap: 12 },
});

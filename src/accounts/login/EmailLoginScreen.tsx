/*
 * Lets a member sign in with an e-mail address and a password, and offers ways to recover either
 * or to sign up. `useLoginFields` holds the field values and the refusal, while `useSignIn` runs
 * the request. `submit` connects them: a success goes to `finishLogin`, and a refusal to
 * `logAndShowRefusal`. The route parameter `from` runs through nearly all of it, because it
 * becomes part of the logged events.
 */
import { useEffect, useRef } from 'react';
import { StyleSheet, View, type TextInputInstance } from 'react-native';

import { airbridgeEvent } from '@/core/analytics/eventLog';
import { logAction } from '@/core/analytics/logAction';
import type { Refusal } from '@/core/api/requestFailure';
import { LOGIN_TYPE } from '@/core/config/constants';
import { navigate } from '@/core/navigation/navigation';
import { FIND_ID, FIND_PASSWORD, SIGN_UP_FIRST } from '@/core/navigation/routeNames';
import type { LoginParams } from '@/core/navigation/routeParams';
import { useRouteParams } from '@/core/navigation/useRouteParams';
import { Colors } from '@/core/theme';
import { airbridge } from '@/platform/airbridge';
import { FullWidthButton } from '@/ui/buttons/FullWidthButton';
import { LabeledInput } from '@/ui/inputs/TextInputs';

import { useLogScreenView, addOriginToEventName } from '../accountEvents';
import { requestLogin } from '../authApi';
import { requireSession, completeLogin } from '../completeLogin';
import { AuthPageTemplate } from '../form/AuthPageTemplate';
import { MarginBlockWithInput, MarginBottomBlock } from '../form/MarginBlocks';
import { TextLink, TextLinkPair } from '../form/TextLinks';
import { useLoginFields } from '../form/useLoginFields';
import { GuestHeadline } from '../GuestHeadline';
import type { LoginRecord } from '../types';
import { useSignIn } from '../useSignIn';

/** The parameter `email` may also be `false`, which means that there is no address. */
const getEmailFromParams = (params: LoginParams) => (typeof params.email === 'string' ? params.email : '');

/** The login with an e-mail address and a password. */
export default function EmailLoginScreen() {
  const params = useRouteParams<'EmailLogin'>();
  const from = params.from;
  // The hook calls the first field `id`; here it holds the e-mail address. `getEmailFromParams`
  // turns a missing or `false` address into '', so the input gets a string in every case.
  const {
    id: email,
    password,
    error,
    changeId,
    changePassword,
    showLoginRefusal,
  } = useLoginFields(params, getEmailFromParams(params));
  const signIn = useSignIn();
  // The effect below focuses this input, and the "next" key of the keyboard moves on to the
  // password input.
  const emailInput = useRef<TextInputInstance>(null);
  const passwordInput = useRef<TextInputInstance>(null);
  // A refusal also blocks the button, so the same rejected data can't be sent again. Editing
  // either field clears the error and makes a new attempt possible.
  const canSubmit = email !== '' && password !== '' && !error;

  useLogScreenView('view_login_user', { action: '로그인 화면', from });

  // Focus the e-mail field when the screen opens, and when the user returns from the search for an ID or a password.
  useEffect(() => emailInput.current?.focus(), [params]);

  const logEvent = (name: string, action: string) => logAction(name, action, { from });

  // Runs after a successful login. The landing 'screenBefore' counts only if the login was opened
  // without a route name; otherwise that name decides where the user goes.
  function finishLogin(record: LoginRecord): void {
    completeLogin(record, 'screenBefore');
    // Without an origin, no 'sign_in' event is logged, but Airbridge still learns who the user is.
    // It gets the numeric ID as a string.
    if (from) logEvent('sign_in', '로그인');
    airbridge.signIn({ email, ID: String(record.id_user) });
  }

  // Logs the refusal before showing it. The status becomes part of the event name: with `from`
  // 'mypage' and status 317 it is 'mypage_317_login_user_fail'. Without an origin the prefix is
  // left out.
  function logAndShowRefusal(refusal: Refusal): boolean {
    logEvent(addOriginToEventName(from, `${refusal.status}_login_user_fail`), '로그인 실패 화면');
    return showLoginRefusal(refusal);
  }

  function submit(): void {
    // The button is disabled in this state, but the "go" key of the keyboard calls `submit` too,
    // so the check is needed here as well.
    if (!canSubmit) return;
    // Logged before the request, so the click counts even if the login is refused or the user
    // leaves before the answer.
    logEvent(addOriginToEventName(from, 'login_user_click'), '로그인 클릭');
    signIn(async () => {
      const reply = await requestLogin({ email, password, sns_type: LOGIN_TYPE.KAVRIN });
      // Checked inside the async function, so an error thrown here rejects the promise just as a
      // failed request does, and `finishLogin` is never returned.
      const record = requireSession(reply.data.data);
      // `signIn` calls the returned function only if the user is still on this screen.
      return () => finishLogin(record);
    }, logAndShowRefusal);
  }

  // Builds the links to the searches for an ID and a password. The link text is also part of the
  // logged action, so changing the label changes the analytics data. The search opens without
  // parameters.
  const renderRecoveryLink = (text: string, eventName: string, route: 'FindID' | 'FindPassword') => (
    <TextLink
      text={text}
      size="L12"
      color={Colors.base.grey600}
      events={[
        airbridgeEvent(addOriginToEventName(from, eventName), { action: `로그인 ${text} 클릭`, from }),
      ]}
      onPress={() => navigate(route)}
    />
  );

  // The refusal appears only below the password, even if the address is wrong.
  // `submitBehavior="submit"` keeps the first input from losing focus by itself, so the keyboard
  // stays open while the focus moves on. The sign-up link passes on `from` alone, without the
  // other login parameters.
  return (
    <AuthPageTemplate>
      <MarginBottomBlock>
        <GuestHeadline />
      </MarginBottomBlock>
      <MarginBlockWithInput>
        <LabeledInput
          label={null}
          placeholder="이메일을 입력해주세요."
          keyboardType="email-address"
          autoComplete="username"
          ref={emailInput}
          value={email}
          onChangeText={changeId}
          returnKeyType="next"
          submitBehavior="submit"
          onSubmitEditing={() => passwordInput.current?.focus()}
        />
      </MarginBlockWithInput>
      <MarginBlockWithInput>
        <LabeledInput
          label={null}
          placeholder="비밀번호를 입력해주세요."
          secureTextEntry
          autoComplete="current-password"
          returnKeyType="go"
          ref={passwordInput}
          value={password}
          error={error}
          onChangeText={changePassword}
          onSubmitEditing={submit}
        />
      </MarginBlockWithInput>
      <MarginBlockWithInput />
      <MarginBottomBlock>
        <FullWidthButton text="로그인" disabled={!canSubmit} onPress={submit} />
      </MarginBottomBlock>
      <TextLinkPair barColor={Colors.base.grey200} gap={14}>
        {renderRecoveryLink('아이디 찾기', 'login_user_find_id_click', FIND_ID)}
        {renderRecoveryLink('비밀번호 찾기', 'login_user_find_pw_click', FIND_PASSWORD)}
      </TextLinkPair>
      <View style={styles.signUp}>
        <TextLink
          text="이메일로 가입"
          color={Colors.base.grey500}
          isUnderline
          events={[airbridgeEvent('join_click', { action: '이메일로 가입 클릭' })]}
          onPress={() => navigate(SIGN_UP_FIRST, { from })}
        />
      </View>
    </AuthPageTemplate>
  );
}

const styles = StyleSheet.create({ signUp: { marginTop: 32 } });

/*
 * Draws the steps by which an invited friend proves ownership of a phone number and agrees to the
 * use of it. The component keeps no state: typed text and presses go to the functions of `form`,
 * and the next render shows the result. `isCodeSent` and `isVerified` mark the progress and decide
 * which input is locked, what the first button does and whether the timer is visible. The final
 * registration is not started here but by the page that owns `form`.
 */
import type { ComponentProps } from 'react';
import { StyleSheet, View, type ViewProps } from 'react-native';

import { InputWithTimer } from '@/accounts/phone/InputWithTimer';
import { Colors } from '@/core/theme';
import { Icon } from '@/ui/icons/Icon';
import { cleanPhone } from '@/ui/inputs/cleanText';
import { InputWithButton } from '@/ui/inputs/TextInputs';
import { SectionDivider } from '@/ui/layout/SectionDivider';
import { Typography } from '@/ui/text/Typography';

import { CheckRow } from '../CheckRow';
import type { useInvitedForm } from './useInvitedForm';

/**
 * Name and value of each term; the value is underlined. The name is also the React key, so it must
 * be unique.
 */
const CONSENT_TERMS = [
  ['수집항목 : ', '휴대폰 번호'],
  ['이용목적 : ', '친구 추천을 통한 앱 설치 및 회원가입 여부 체크'],
  ['보유 및 이용기간 :', '12개월'],
];

/**
 * `as const` keeps literal types such as 'numeric', which would otherwise widen to `string` and no
 * longer fit props that accept certain words only.
 */
const FIELD = {
  label: null,
  height: 48,
  fontSize: 'small',
  keyboardType: 'numeric',
  buttonStyle: { width: 88, height: 34 },
} as const;

/**
 * Defined outside `InvitedForm`, because a component created during its render would be a new type
 * each time, and React would remount the input and lose the focus. `field` is spread last, so a
 * prop given at the place of use wins over the shared ones.
 */
const InvitedInputWithButton = (field: ComponentProps<typeof InputWithButton>) => (
  <InputWithButton {...FIELD} buttonThrottle={1000} {...field} />
);

const InvitedInputWithTimer = (field: ComponentProps<typeof InputWithTimer>) => (
  <InputWithTimer {...FIELD} {...field} />
);

type Props = {
  /**
   * Taken from the hook's return type, so renaming something there shows up here as a type error.
   */
  form: ReturnType<typeof useInvitedForm>;
  /** Runs with the position of the inputs on the page. */
  onLayout: ViewProps['onLayout'];
};

/** The inputs for the phone number and its code, and the consent. Their state is in `useInvitedForm`. */
export function InvitedForm({ form, onLayout }: Props) {
  const { isCodeSent, isVerified, hasConsent } = form;
  // The first button is inactive while a code is being checked, so the number cannot be changed
  // under a running check. The second needs a complete code and a sent one: digits typed before
  // the request do not activate it. After success, `isCodeComplete` is false and it goes inactive
  // again.
  return (
    <>
      <SectionDivider />
      <View style={styles.block} onLayout={onLayout}>
        <Typography.L18 role="heading" style={styles.heading}>
          {'선물을 받으실\n'}
          <Typography.L18 isBold style={styles.heading}>
            휴대전화 번호를 입력해주세요
          </Typography.L18>
        </Typography.L18>
        <Typography.P13 color={Colors.base.grey600} style={styles.lead}>
          같은 번호로 카브린에 가입하시면 포인트를 받을 수 있어요
        </Typography.P13>
        <InvitedInputWithButton
          value={form.phone}
          onChangeText={form.typePhone}
          placeholder="휴대전화 번호를 입력해주세요."
          autoComplete="tel"
          clean={cleanPhone}
          isShowClearBtn={false}
          editable={!isCodeSent}
          error={form.phoneError}
          buttonText={isCodeSent ? '번호 변경' : '인증번호 받기'}
          buttonActive={form.isPhoneValid && !form.isChecking}
          isBusy={form.isRequestingCode}
          onPressButton={isCodeSent ? form.changeNumber : form.requestCode}
        />
        <InvitedInputWithTimer
          value={form.code}
          onChangeText={form.typeCode}
          placeholder="인증번호를 입력해주세요"
          autoComplete="one-time-code"
          editable={!isVerified}
          timer={form.remaining}
          isShowTimer={isCodeSent && !isVerified}
          error={form.codeError}
          success={isVerified && '인증이 완료되었습니다'}
          buttonText="인증하기"
          buttonActive={form.isCodeComplete && isCodeSent}
          isBusy={form.isChecking}
          onPressButton={form.checkCode}
        />
        <View style={styles.terms}>
          <Typography.H14 style={styles.termsTitle}>개인정보 수집 이용 동의</Typography.H14>
          {CONSENT_TERMS.map(([name, value]) => (
            <Typography.P12 key={name} color={Colors.base.grey800}>
              {name}
              <Typography.P12 isUnderline>{value}</Typography.P12>
            </Typography.P12>
          ))}
          <Typography.P12 color={Colors.base.grey500}>*정보수집을 거부할 수 있습니다.</Typography.P12>
        </View>
        <CheckRow isChecked={hasConsent} onChange={form.setConsent}>
          <View style={styles.tick}>
            {hasConsent ? <Icon name="check_active" size={20} /> : <View style={styles.circle} />}
          </View>
          <Typography.L14>개인정보 수집 이용에 동의합니다.</Typography.L14>
        </CheckRow>
      </View>
    </>
  );
}

/**
 * `tick` is as wide as the icon of 20 and centres the circle of 16, so the text beside it does not
 * move when the box is ticked.
 */
const styles = StyleSheet.create({
  block: { width: '100%', paddingTop: 28, paddingBottom: 16, paddingHorizontal: 20 },
  heading: { lineHeight: 26 },
  lead: { marginTop: 6, marginBottom: 10 },
  terms: {
    marginTop: 24,
    marginBottom: 6,
    padding: 16,
    gap: 4,
    borderWidth: 1,
    borderRadius: 4,
    borderColor: Colors.base.grey250,
  },
  termsTitle: { marginBottom: 4 },
  tick: { width: 20, alignItems: 'center' },
  circle: { width: 16, height: 16, borderWidth: 1, borderRadius: 8, borderColor: Colors.base.grey400 },
});

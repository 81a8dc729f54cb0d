/*
 * Asks for a number plate, and for a company name in company mode, and opens the result screen
 * once the server has accepted them. A press on the submit button passes through fixed steps:
 * completeness, identity check, validation, consents, and then the lookup. Each step can end the
 * attempt, and the inputs stay as they are. The lookup is remembered in `pendingLookup`, outside
 * the component, and a reply only has an effect while its form is still stored there. Editing an
 * input or submitting again clears it.
 */
import { useEffect, useRef, useState } from 'react';
import { Keyboard, StyleSheet, View, type TextInputInstance } from 'react-native';

import { regExpCarPlateNumber } from '@/accounts/validators';
import { MY_CAR_PRICE } from '@/core/navigation/routeNames';
import type { MyCarPriceForm } from '@/core/navigation/routeParams';
import { useScreenNavigation } from '@/core/navigation/useRouteParams';
import { useAppSelector } from '@/core/state/store';
import { Colors } from '@/core/theme';
import { EventButton } from '@/ui/buttons/EventButton';
import { hitSlop10 } from '@/ui/buttons/hitSlop';
import { Icon } from '@/ui/icons/Icon';
import { cleanPlate } from '@/ui/inputs/cleanText';
import { LabeledInput } from '@/ui/inputs/TextInputs';
import { KeyboardAvoider } from '@/ui/keyboard/KeyboardAvoider';
import { LoadingOverlay } from '@/ui/overlays/LoadingOverlay';
import { Toast } from '@/ui/overlays/Toast';
import { Typography } from '@/ui/text/Typography';

import { askForConsents, askForIdentityCheck, showOwnerNameGuide } from './formDialogs';
import { click_events } from '../eventDescriptors';
import { handleMyCarPriceError } from '../handleMyCarPriceError';
import { fetchMyCarPrice } from '../myCarPriceApi';

/** The form has two modes: `p` for a private car, and `c` for a car that a company owns or leases out. */
const MODES = {
  p: {
    incompleteText: '차량번호를 입력해주세요.',
    switchText: '리스 또는 법인차량이세요?',
    switchEvent: click_events['mycarLeaserentClick리스 또는 법인 시세 조회 전환 버튼'],
  },
  c: {
    incompleteText: '모든 항목을 입력해주세요.',
    switchText: '개인 소유 차량이세요?',
    switchEvent: click_events['mycarOwnerClick개인차량 시세 조회 전환 버튼'],
  },
};

/** The name of a company must contain its legal form. */
const LEGAL_FORM = /\(주\)|주식회사/;

/** Replaces special characters such as "１" and "㈜" by the usual ones. */
const normalizeCharacters = (text: string) => text.normalize('NFKC');

/** The inputs of the latest lookup. When the user changes the form, they are cleared, so that the reply is ignored. */
let pendingLookup: MyCarPriceForm | undefined;
/**
 * `undefined` differs from every form, so after this call no reply that is still on its way
 * matches.
 */
function ignorePendingLookup(): void {
  pendingLookup = undefined;
}

/** The form for the number plate of the car whose price the user wants to know. */
export default function CarPlateFormScreen() {
  const navigation = useScreenNavigation<'CarPlateForm'>();
  const nickname = useAppSelector((state) => state.auth.nickname);
  const isCertified = useAppSelector((state) => Boolean(state.auth.certified_date));
  const [mode, setMode] = useState<keyof typeof MODES>('p');
  const [plate, setPlate] = useState('');
  const [company, setCompany] = useState('');
  // Both error flags are set only by `submit`, so no error appears while the user is still typing.
  // Editing an input clears its own flag.
  const [isPlateWrong, setIsPlateWrong] = useState(false);
  const [isCompanyWrong, setIsCompanyWrong] = useState(false);
  const plateInput = useRef<TextInputInstance>(null);
  const companyInput = useRef<TextInputInstance>(null);

  const isPrivately = mode === 'p';
  // Only checks that nothing is empty. For example, "12가" counts as complete and is rejected
  // later, in `submit`.
  const isComplete = plate !== '' && (isPrivately || company !== '');

  // Runs after the first render and after each change of the mode. By then the company input is
  // mounted and its ref is set, so the focus goes to the name in company mode and to the plate in
  // private mode.
  useEffect(() => {
    (isPrivately ? plateInput : companyInput).current?.focus();
  }, [isPrivately]);

  /** Checks that the server knows the car, and opens the result screen. That screen then looks up the prices again. */
  function lookUpAndOpenResult(form: MyCarPriceForm): void {
    pendingLookup = form;
    // Compares objects, not their contents. Each submission creates a new form, so even two
    // lookups of the same plate are told apart.
    const hasFormChanged = () => pendingLookup !== form;
    LoadingOverlay.show();
    // The form doesn't ask for the mileage, so zero is sent. The user can correct it later on the
    // result screen.
    const unknownMileage = 0;
    // Both handlers are passed to one `then`, so the second one only handles a failed lookup, not
    // an error thrown by the first.
    fetchMyCarPrice(form.licensePlate, form.userName, unknownMileage, form.isPrivately).then(
      () => {
        if (hasFormChanged()) return;
        // The overlay must end even if the user has left the form. Only the navigation depends on
        // the focus, since it would otherwise open the result on top of another screen.
        LoadingOverlay.update({ status: 'success' });
        // The user may have left the form before the reply.
        if (navigation.isFocused()) navigation.navigate(MY_CAR_PRICE, { form });
      },
      (failure) => {
        if (!hasFormChanged()) handleMyCarPriceError(failure);
      },
    );
  }

  /** Checks the form, and asks for the consents that a lookup of the price needs. Then the lookup starts. */
  function submit(): void {
    // Comes first, so that even an attempt that ends at one of the checks below makes an earlier
    // lookup obsolete.
    ignorePendingLookup();
    Keyboard.dismiss();
    if (!isComplete) return Toast.show(MODES[mode].incompleteText);
    if (!isCertified) return askForIdentityCheck();

    // The plate loses all white space: "１２３가 ４５６７" becomes "123가4567". The company name is only
    // trimmed, because spaces inside it can belong to the name.
    const licensePlate = normalizeCharacters(plate).replace(/\s/g, '');
    const companyName = normalizeCharacters(company).trim();
    const isPlateValid = regExpCarPlateNumber.test(licensePlate);
    // Needs the normalized name: the pattern looks for "(주)" in three characters and doesn't match
    // the single character "㈜".
    const isCompanyValid = isPrivately || LEGAL_FORM.test(companyName);
    // Both flags are set before the return, so that two wrong inputs show their errors together. A
    // valid input also loses an older error here.
    setIsPlateWrong(!isPlateValid);
    setIsCompanyWrong(!isCompanyValid);
    if (!isPlateValid || !isCompanyValid) return;
    // The name may still be in the state from company mode, and must not be sent with a private
    // car.
    const userName = isPrivately ? null : companyName;
    // The callback holds the values that were just validated, not the state, and nothing is
    // requested before the user has agreed.
    askForConsents(() => lookUpAndOpenResult({ licensePlate, userName, isPrivately }));
  }

  // The submit button looks inactive while the form is incomplete, but it is not disabled. A press
  // must still reach `submit`, which says what is missing.
  return (
    <KeyboardAvoider style={styles.screen} contentContainerStyle={styles.page}>
      <Typography.H20 role="heading" style={styles.heading}>
        {`${nickname || '고객'}님의 차량번호를 입력하면\n현재 시세를 알려드려요.`}
      </Typography.H20>
      {!isPrivately && (
        <View style={styles.company}>
          <LabeledInput
            ref={companyInput}
            label="리스 또는 법인 회사명"
            placeholder="(주) 회사명 또는 주식회사 회사명"
            guideComponent={() => (
              <EventButton aria-label="회사명 입력 안내" hitSlop={hitSlop10} onPress={showOwnerNameGuide}>
                <Icon name="question" size={16} color={Colors.base.grey500} />
              </EventButton>
            )}
            value={company}
            error={isCompanyWrong && '(주), 주식회사가 포함된 회사명을 정확히 입력해주세요.'}
            onChangeText={(text) => {
              // A reply for the previous name would no longer fit the form. The error of the plate
              // stays, as only the name has changed.
              ignorePendingLookup();
              setCompany(text);
              setIsCompanyWrong(false);
            }}
          />
        </View>
      )}
      <LabeledInput
        ref={plateInput}
        label="차량번호"
        placeholder="00가 0000 또는 000가 0000"
        clean={cleanPlate}
        value={plate}
        error={isPlateWrong && '차량번호 형식에 맞춰 정확히 입력해주세요.'}
        onChangeText={(text) => {
          ignorePendingLookup();
          setPlate(text);
          setIsPlateWrong(false);
        }}
      />
      <EventButton
        events={[MODES[mode].switchEvent]}
        hitSlop={hitSlop10}
        style={styles.switch}
        onPress={() => setMode(isPrivately ? 'c' : 'p')}
      >
        <Typography.L12 isUnderline color={Colors.base.grey600}>
          {MODES[mode].switchText}
        </Typography.L12>
      </EventButton>
      <EventButton
        events={[click_events['mycarPriceClick내 차 시세 조회하기 버튼']]}
        activeOpacity={isComplete ? 0.5 : 1}
        style={[styles.submit, !isComplete && styles.incomplete]}
        onPress={submit}
      >
        <Typography.L14 isBold color={Colors.base.white}>
          시세 조회하기
        </Typography.L14>
      </EventButton>
    </KeyboardAvoider>
  );
}

/**
 * `incomplete` follows `submit` in the style array of the button, so its grey replaces the red
 * background.
 */
const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: Colors.base.white },
  page: { padding: 20 },
  heading: { marginBottom: 32, lineHeight: 28 },
  company: { marginBottom: 20 },
  switch: { alignSelf: 'flex-end', marginTop: 14, marginBottom: 28 },
  submit: {
    height: 42,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 4,
    backgroundColor: Colors.primary.red_kavrin,
  },
  incomplete: { backgroundColor: Colors.base.grey350 },
});

/*
 * Shows the required agreements of the sign-up as rows that can be ticked one by one or all at
 * once. One hook supplies the ticked state and the press handlers, so the rows hold no state and
 * only display what they are given. Each row has two separate press areas, so reading a policy
 * doesn't tick its box.
 */
import { Pressable, StyleSheet, View } from 'react-native';

import { openPolicy, POLICY_TITLES, type PolicyKey } from '@/core/navigation/policyRoute';
import { Colors } from '@/core/theme';
import { Icon } from '@/ui/icons/Icon';
import { CheckBox } from '@/ui/inputs/CheckBox';
import { Typography } from '@/ui/text/Typography';

import { useTermsAgreement } from './useTermsAgreement';

/** Checkboxes for the three agreements that the sign-up requires, and one that accepts all of them. */
export function TermsAgreement() {
  // Call the hook once here and hand its values down, so that the "all" box and the three rows are
  // drawn from the same result.
  const terms = useTermsAgreement();
  return (
    <View>
      <Typography.L12 style={styles.title}>약관 동의</Typography.L12>
      <Pressable
        role="checkbox"
        aria-checked={terms.isAgreedAll}
        style={styles.all}
        onPress={terms.onPressAgreeAll}
      >
        <CheckBox isChecked={terms.isAgreedAll} />
        <Typography.L14 isBold>약관 전체 동의</Typography.L14>
      </Pressable>
      <AgreementRow
        text="(필수) 개인정보 수집·이용 정책에 동의합니다."
        policy="privacyUsage"
        isAgreed={terms.isAgreedPrivacy}
        onPress={terms.onPressAgreePrivacy}
      />
      <AgreementRow
        text="(필수) 서비스 이용약관에 동의합니다."
        policy="service"
        isAgreed={terms.isAgreedService}
        onPress={terms.onPressAgreeService}
      />
      <AgreementRow
        text="(필수) 제 3자 제공 동의에 동의합니다."
        policy="third"
        isAgreed={terms.isAgreedThirdParty}
        onPress={terms.onPressAgreeThirdParty}
      />
    </View>
  );
}

/**
 * `policy` selects both the page that the arrow opens and the title that a screen reader announces
 * for it. `text` is only the visible label.
 */
type AgreementProps = { text: string; policy: PolicyKey; isAgreed: boolean; onPress: () => void };

/** A checkbox for one agreement, and a button that opens its text. */
const AgreementRow = ({ text, policy, isAgreed, onPress }: AgreementProps) => (
  <View style={styles.row}>
    <Pressable role="checkbox" aria-checked={isAgreed} style={styles.toggle} onPress={onPress}>
      <CheckBox isChecked={isAgreed} />
      <Typography.L12 color={Colors.base.grey800} style={styles.text}>
        {text}
      </Typography.L12>
    </Pressable>
    <Pressable
      role="button"
      aria-label={`${POLICY_TITLES[policy]} 보기`}
      style={styles.arrow}
      onPress={() => openPolicy(policy)}
    >
      <Icon name="arrow_right" size={16} color={Colors.base.grey500} />
    </Pressable>
  </View>
);

/**
 * `as const` keeps `'row'` and `'center'` as literal types. Without it they would widen to
 * `string`, which the style types reject once this object is spread below.
 */
const tickRow = { flexDirection: 'row', alignItems: 'center', columnGap: 8 } as const;

/**
 * In a row, `toggle` takes all the width except the 44 of the arrow. `text` may shrink, so a long
 * label wraps instead of pushing the arrow out, and `minHeight` lets the row grow with it.
 */
const styles = StyleSheet.create({
  title: { marginBottom: 8, marginLeft: 3 },
  all: {
    ...tickRow,
    height: 46,
    marginBottom: 6,
    paddingLeft: 13,
    borderWidth: 1,
    borderRadius: 4,
    borderColor: Colors.base.grey250,
  },
  row: { minHeight: 40, flexDirection: 'row' },
  toggle: { ...tickRow, flex: 1, paddingLeft: 14, paddingVertical: 3 },
  text: { flexShrink: 1 },
  arrow: { width: 44, alignItems: 'center', justifyContent: 'center' },
});

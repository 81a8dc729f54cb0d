/*
 * Renders the foot of the home page from fixed operator details and from the office hours in the
 * remote variables. Two constant tables supply the policy links and the legal details, and
 * `FooterLine` gives each pair of label and value the same look. A new link or legal detail needs
 * just a new row in its table.
 */
import { StyleSheet, View } from 'react-native';

import { OPERATOR } from '@/core/config/operator';
import { navigate } from '@/core/navigation/navigation';
import { PRIVACY_POLICY, TERM_OF_SERVICES } from '@/core/navigation/routeNames';
import { Colors } from '@/core/theme';
import { useRemoteVariables } from '@/integrations/device/useRemoteVariables';
import { EventButton } from '@/ui/buttons/EventButton';
import { hitSlop5 } from '@/ui/buttons/hitSlop';
import { Typography } from '@/ui/text/Typography';

/**
 * Pairs of label and route. The route is also the React key, so it must be unique in this table.
 */
const LINKS = [
  ['이용약관', TERM_OF_SERVICES],
  ['개인정보처리방침', PRIVACY_POLICY],
] as const;

/**
 * The label is the React key of its line, so two rows must not share one.
 */
const OPERATOR_DETAILS = [
  ['대표', OPERATOR.representative],
  ['사업자등록번호', OPERATOR.businessNumber],
  ['통신판매업 신고', OPERATOR.mailOrderNumber],
  ['주소', OPERATOR.address],
] as const;

/** The bottom of the home screen, with links to the policies and the details of the company. */
export function HomeFooter() {
  // The opening and closing times follow the remote variables, but the lunch break is part of the
  // fixed text below.
  const { startTime, endTime } = useRemoteVariables().variables.consulting;
  return (
    <View role="contentinfo" style={styles.footer}>
      <View style={styles.links}>
        {LINKS.map(([label, route]) => (
          <EventButton key={route} hitSlop={hitSlop5} onPress={() => navigate(route)}>
            <Typography.L12 isBold color={Colors.base.grey800}>
              {label}
            </Typography.L12>
          </EventButton>
        ))}
      </View>
      <View style={styles.lines}>
        <FooterLine label="고객센터, 제휴딜러 가입문의" value={OPERATOR.phone} />
        <FooterLine label="이메일" value={OPERATOR.email} />
        <FooterLine
          label="평일"
          value={`${startTime} - ${endTime} | 점심시간 : 12:30 - 13:30 (주말&공휴일 제외)`}
        />
      </View>
      <Typography.L11 isBold color={Colors.base.grey700} style={styles.name}>
        {OPERATOR.name}
      </Typography.L11>
      <View style={styles.lines}>
        {OPERATOR_DETAILS.map(([label, value]) => (
          <FooterLine key={label} label={label} value={value} />
        ))}
      </View>
    </View>
  );
}

/**
 * The value is nested in the label's text, so a long address wraps as a continuation of the same
 * paragraph, while the value keeps its own darker grey.
 */
const FooterLine = ({ label, value }: { label: string; value: string }) => (
  <Typography.L11 color={Colors.base.grey500}>
    {`${label} : `}
    <Typography.L11 color={Colors.base.grey700}>{value}</Typography.L11>
  </Typography.L11>
);

const styles = StyleSheet.create({
  footer: { padding: 24, backgroundColor: Colors.base.grey100 },
  links: { flexDirection: 'row', gap: 14 },
  lines: { marginTop: 10, gap: 4 },
  name: { marginTop: 18 },
});

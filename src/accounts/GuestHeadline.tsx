import { StyleSheet, View } from 'react-native';

import { addComma } from '@/core/format';
import { useAppSelector } from '@/core/state/store';
import { Logo } from '@/ui/icons/Logo';
import { Typography } from '@/ui/text/Typography';

/** A headline for users who are not signed in. It shows how many points a new member gets. */
export function GuestHeadline() {
  const signupPoint = useAppSelector((state) => state.orvik.variable.myPage?.point?.signupPoint);
  return (
    <View>
      <View role="heading" style={styles.line}>
        <Typography.H22>{'신차 살 땐, '}</Typography.H22>
        <Logo width={90} height={33} />
      </View>
      {!!signupPoint && (
        <Typography.L14 style={styles.points}>
          {`카브린 회원 가입하면 ${addComma(signupPoint)}포인트를 드려요!`}
        </Typography.L14>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  line: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center' },
  points: { marginTop: 8 },
});

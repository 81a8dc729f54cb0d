import { StyleSheet, View } from 'react-native';

import { logAction } from '@/core/analytics/logAction';
import { isYes } from '@/core/api/isYes';
import { addComma } from '@/core/format';
import { navigate } from '@/core/navigation/navigation';
import { MY_POINT, POINT_STORE } from '@/core/navigation/routeNames';
import { useIsLoggedIn } from '@/core/session/useIsLoggedIn';
import { Colors } from '@/core/theme';
import { EventButton } from '@/ui/buttons/EventButton';
import { hitSlop10 } from '@/ui/buttons/hitSlop';
import { verticalGradient } from '@/ui/layout/gradient';
import { LoadFailureLine } from '@/ui/layout/LoadFailure';
import { Typography } from '@/ui/text/Typography';

import { Accent } from '../Accent';
import { BALANCE_FAILURE, useGetPoint } from '../pointQueries';
import type { Attendance } from '../types';
import { refetchStatus } from './attendanceQueries';
import { showRouletteLoginPopup } from './rouletteNotices';
import { isCardComplete, StampCard } from './StampCard';

const { white, grey150, grey800 } = Colors.base;

const POINT_LINKS = [
  { text: '내역보기', route: MY_POINT, color: grey800, backgroundColor: grey150 },
  { text: '사용하기', route: POINT_STORE, color: white, backgroundColor: Colors.primary.red_kavrin },
] as const;

type Props = {
  attendance: Attendance | undefined;
  hasFailed: boolean;
  /** True while the request that switches the reminder is pending. */
  isSwitching: boolean;
  onPressReminder: () => void;
};

/** Shows the three cards below the roulette: the daily reminder, the attendance and the points. */
export function RouletteInfo({ attendance, hasFailed, isSwitching, onPressReminder }: Props) {
  const days = attendance?.acc_count ?? 0;
  const minHeight = isCardComplete(days) ? 610 : 570; // A complete stamp card has one more row.
  return (
    <View style={[styles.panel, { minHeight }]}>
      {hasFailed && (
        <View style={[styles.card, styles.failure]}>
          <LoadFailureLine text="출석 정보를 불러오지 못했습니다." onRetry={refetchStatus} />
        </View>
      )}
      <ReminderCard
        isOn={isYes(attendance?.push_agree)}
        isSwitching={isSwitching}
        onPress={onPressReminder}
      />
      <View style={[styles.card, styles.boost]}>
        <Typography.H20 role="heading" style={styles.centered}>
          10일마다<Accent> 부스트 모드</Accent>
        </Typography.H20>
        <Typography.P13 color={Colors.base.grey700} style={styles.centered}>
          {'부스트 모드 룰렛은\n최소 500P부터 최대 50,000P까지 당첨됩니다.'}
        </Typography.P13>
        <View style={styles.pill}>
          <Typography.L13>
            카브린런 출석일 : <Accent>{days || '-'}</Accent> 일
          </Typography.L13>
        </View>
        <StampCard days={days} />
      </View>
      <PointsCard />
    </View>
  );
}

type ReminderProps = { isOn: boolean; isSwitching: boolean; onPress: () => void };

/**
 * The card with the switch for the daily reminder. This is no native switch, because it should only move when the
 * server has confirmed the change.
 */
const ReminderCard = ({ isOn, isSwitching, onPress }: ReminderProps) => (
  <View style={[styles.card, styles.line, styles.reminder]}>
    <Typography.L13 style={styles.shrinking}>
      <Typography.L13 isBold>매일 10시</Typography.L13>마다 <Accent>카브린</Accent>가 알려드릴게요.
    </Typography.L13>
    <EventButton
      accessibilityRole="switch"
      aria-label="매일 10시 알림"
      aria-checked={isOn}
      aria-busy={isSwitching}
      disabled={isSwitching}
      hitSlop={hitSlop10}
      style={[styles.track, isOn && styles.trackOn, isSwitching && styles.switching]}
      onPress={onPress}
    >
      <View style={styles.thumb} />
    </EventButton>
  </View>
);

/** Shows the balance, with buttons that open the point history and the store. */
function PointsCard() {
  const isLoggedIn = useIsLoggedIn();
  const { pointData, isPointMissing, refetchPoint } = useGetPoint();
  return (
    <View style={[styles.card, styles.points]}>
      <View style={styles.line}>
        <Typography.H16>나의 포인트</Typography.H16>
        <Typography.H22>{pointData?.balance ? addComma(pointData.balance) : '-'}</Typography.H22>
      </View>
      {isLoggedIn && isPointMissing && <LoadFailureLine text={BALANCE_FAILURE} onRetry={refetchPoint} />}
      <View style={styles.line}>
        {POINT_LINKS.map(({ text, route, color, backgroundColor }) => (
          <EventButton
            key={text}
            style={[styles.button, { backgroundColor }]}
            onPress={() => {
              if (isLoggedIn) navigate(route);
              else showRouletteLoginPopup();
              logAction('kavrin_run_point_click', text);
            }}
          >
            <Typography.L14 isBold color={color}>
              {text}
            </Typography.L14>
          </EventButton>
        ))}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  panel: {
    paddingHorizontal: 16,
    justifyContent: 'center',
    gap: 12,
    backgroundColor: Colors.red.red_40,
    ...verticalGradient('#7d1519', Colors.red.red_40, Colors.red.red_30),
  },
  card: { borderRadius: 12, backgroundColor: white },
  line: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 8 },
  centered: { textAlign: 'center' },
  shrinking: { flexShrink: 1 },
  reminder: { height: 60, paddingHorizontal: 16 },
  track: { width: 46, padding: 2, borderRadius: 14, backgroundColor: Colors.base.grey350 },
  trackOn: { alignItems: 'flex-end', backgroundColor: Colors.primary.red_kavrin },
  switching: { opacity: 0.5 },
  thumb: { width: 24, height: 24, borderRadius: 12, backgroundColor: white },
  boost: { alignItems: 'center', paddingVertical: 26, paddingHorizontal: 6, gap: 12 },
  pill: {
    marginBottom: 4,
    paddingVertical: 8,
    paddingHorizontal: 16,
    borderRadius: 16,
    backgroundColor: grey150,
  },
  failure: { paddingVertical: 12, paddingHorizontal: 16 },
  points: { padding: 20, gap: 14 },
  button: { flex: 1, height: 44, alignItems: 'center', justifyContent: 'center', borderRadius: 6 },
});

import { useState } from 'react';
import { Image, StyleSheet, View } from 'react-native';

import { formatTime } from '@/core/format';
import { Colors } from '@/core/theme';
import { CloseIconButton } from '@/ui/buttons/CloseIconButton';
import { Typography } from '@/ui/text/Typography';

import { EstimateCard } from './EstimateCard';
import type { EstimateRequestGroup } from './types';

/** Says when the service will call the user. The user can close the notice. */
export function EstimateNotice() {
  const [isShown, setShown] = useState(true);
  if (!isShown) return null;
  return (
    <View style={styles.notice}>
      <Typography.H16 style={styles.promise}>
        {'24시간 내에 담당자가 \n고객님께 직접 연락드릴 예정입니다.'}
      </Typography.H16>
      <Typography.P12 color={Colors.base.grey700}>
        {'영업일 신청건 :  10:00 ~ 17:00\n휴일 신청건 : 차주 영업일로부터 순차적으로 진행'}
      </Typography.P12>
      <View style={styles.close}>
        <CloseIconButton
          width="18px"
          height="18px"
          color={Colors.base.grey500}
          handleClick={() => setShown(false)}
        />
      </View>
    </View>
  );
}

/** Shown if the user has not requested a consultation yet. */
export const EstimateEmpty = () => (
  <View style={styles.empty}>
    <Image alt="" source={require('@/Assets/Images/Estimate/empty_box.png')} style={styles.emptyBox} />
    <Typography.H16 style={styles.centred}>아직 견적 신청 이력이 없습니다.</Typography.H16>
    <Typography.P13 color={Colors.base.grey600} style={styles.centred}>
      차량 구매를 고민 중이시라면 무료 상담 받아 보세요!
    </Typography.P13>
  </View>
);

/** Formats "2022-03-05" as "22년 3월 5일". */
const formatDate = (date: string | null) => formatTime(date, 'YY년 M월 D일');

type GroupProps = { group: EstimateRequestGroup; isFirst: boolean; isGuest: boolean };

/** The consultations that the user has requested on one day. The newest one of all is expanded. */
export const EstimateDateGroup = ({ group: { date, list }, isFirst, isGuest }: GroupProps) => (
  <View style={styles.group}>
    <Typography.H14 role="heading" color={Colors.base.grey700}>
      {formatDate(date)}
    </Typography.H14>
    {list?.map((car, index) => (
      <EstimateCard
        key={`${car.created} ${car.list?.[0]?.id_request}`}
        car={car}
        date={date}
        isGuest={isGuest}
        startsExpanded={isFirst && index === 0}
      />
    ))}
  </View>
);

const styles = StyleSheet.create({
  notice: { marginTop: 16, padding: 20, gap: 8, borderRadius: 8, backgroundColor: Colors.base.white },
  promise: { lineHeight: 23 },
  close: { position: 'absolute', top: 16, right: 16 },
  empty: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 6 },
  centred: { textAlign: 'center' },
  emptyBox: { width: 60, height: 60, marginBottom: 12 },
  group: { marginTop: 24, gap: 12 },
});

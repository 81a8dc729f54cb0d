import { useEffect, useEffectEvent } from 'react';
import { StyleSheet, View } from 'react-native';

import { MembersOnly } from '@/accounts/MembersOnly';
import { addComma } from '@/core/format';
import { navigate } from '@/core/navigation/navigation';
import { MY_POINT } from '@/core/navigation/routeNames';
import { useAppSelector } from '@/core/state/store';
import { Colors } from '@/core/theme';
import { isEmpty } from '@/core/utils';
import { EventButton } from '@/ui/buttons/EventButton';
import { LoadFailureLine } from '@/ui/layout/LoadFailure';
import { autoHeight, autoWidth, useIsNarrow, wrapped } from '@/ui/layout/useIsNarrow';
import { Popup } from '@/ui/overlays/Popup';
import { CachedImage, RemoteIcon } from '@/ui/pictures/images';
import { Typography } from '@/ui/text/Typography';

import { BALANCE_FAILURE, useGetPoint } from '../pointQueries';
import { PointProductGrid } from './PointProductGrid';
import { PointInfoButton } from '../wallet/PointInfoButton';

export default function PointStoreScreen() {
  return (
    <View style={styles.screen}>
      <MembersOnly>
        <PointStore />
      </MembersOnly>
    </View>
  );
}

/** The member's balance, and below it the products that can be bought with points. */
function PointStore() {
  const { notice, soldOut } = useAppSelector((state) => state.orvik.variable.myPage?.point) ?? {};
  const { pointData, isPointMissing, refetchPoint } = useGetPoint();
  const isNarrow = useIsNarrow();

  /** Shows a picture which says that the whole store is sold out. Its address is a remote variable. */
  const announceSoldOut = useEffectEvent(() => {
    const uri = soldOut?.imageUrl;
    if (isEmpty(uri)) return;
    Popup.show({
      contents: () => (
        <CachedImage
          accessibilityLabel="품절 안내"
          source={{ uri }}
          resizeMode="contain"
          style={styles.soldOut}
        />
      ),
      rightButtonTitle: '닫기',
    });
  });
  useEffect(() => {
    if (soldOut?.enabled) announceSoldOut();
  }, [soldOut?.enabled]);

  return (
    <>
      <View style={styles.top}>
        <View style={[styles.line, isNarrow && styles.close]}>
          <Typography.H22 role="heading" style={styles.wide}>
            포인트몰
          </Typography.H22>
          <Typography.L12 color={Colors.base.grey700}>포인트안내</Typography.L12>
          <PointInfoButton size={22} />
        </View>
        {!isEmpty(notice) && <Typography.P13 color={Colors.base.grey600}>{notice}</Typography.P13>}
        {isPointMissing ? (
          <View style={[styles.line, styles.balance]}>
            <LoadFailureLine text={BALANCE_FAILURE} onRetry={refetchPoint} />
          </View>
        ) : (
          <EventButton
            style={[styles.line, styles.balance, isNarrow && [wrapped, autoHeight]]}
            onPress={() => navigate(MY_POINT, { from: 'point_store' })}
          >
            <Typography.L14 color={Colors.base.grey800}>사용 가능한 포인트</Typography.L14>
            <RemoteIcon name="pictogram-regular-point" size={20} />
            <Typography.H18 style={[styles.wide, styles.amount, isNarrow && autoWidth]}>
              {pointData ? addComma(pointData.balance) : '-'}
            </Typography.H18>
          </EventButton>
        )}
      </View>
      <PointProductGrid refetchPoint={refetchPoint} />
    </>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: Colors.base.white },
  top: { paddingHorizontal: 20, paddingBottom: 12, gap: 6 },
  line: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  close: { gap: 0 },
  wide: { flex: 1 },
  balance: {
    height: 56,
    marginTop: 10,
    paddingHorizontal: 16,
    borderRadius: 8,
    backgroundColor: Colors.base.grey100,
  },
  amount: { textAlign: 'right' },
  soldOut: { width: '100%', height: 380 },
});

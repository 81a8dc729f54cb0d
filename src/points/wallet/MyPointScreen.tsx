import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { MembersOnly } from '@/accounts/MembersOnly';
import { logAction } from '@/core/analytics/logAction';
import { Colors } from '@/core/theme';
import { ScreenHeader } from '@/ui/headers/ScreenHeader';

import { PointBalanceHeader } from './PointBalanceHeader';
import { PointHistoryList } from './PointHistoryList';
import { PointInfoButton } from './PointInfoButton';

const MyPointHeader = () => (
  <ScreenHeader
    title="나의 포인트"
    rightComponent={
      <PointInfoButton size={24} onOpen={() => logAction('mypoint_info_click', '카브린 포인트 안내')} />
    }
  />
);

/** Shows the member's balance and point history. They appear together, when both have loaded. */
export default function MyPointScreen() {
  const [isPointHeaderFetched, setIsPointHeaderFetched] = useState(false);
  const [isPointListFetched, setIsPointListFetched] = useState(false);
  const fetched = { isPointHeaderFetched, isPointListFetched };
  return (
    <View style={styles.screen}>
      <MyPointHeader />
      <MembersOnly>
        <PointBalanceHeader {...fetched} setIsPointHeaderFetched={setIsPointHeaderFetched} />
        <PointHistoryList {...fetched} setIsPointListFetched={setIsPointListFetched} />
      </MembersOnly>
    </View>
  );
}

const styles = StyleSheet.create({ screen: { flex: 1, backgroundColor: Colors.base.white } });

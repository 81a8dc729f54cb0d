import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';

import { useIsLoggedIn } from '@/core/session/useIsLoggedIn';
import { useAppSelector } from '@/core/state/store';
import { Colors } from '@/core/theme';
import { logScreenViewEvent } from '@/integrations/firebase/firebaseService';
import { callSdk } from '@/platform/callSdk';
import { clipOverflow } from '@/ui/layout/clipped';

import { GuestMyPage } from './GuestMyPage';
import { LoggedInMyPage } from './LoggedInMyPage';

/** The screen "my page". After a login or a logout, it shows the page of the new member or of a guest. */
export default function MyPageTabContainer() {
  const isLoggedIn = useIsLoggedIn();
  const userId = useAppSelector((state) => state.auth.userId);
  useEffect(() => callSdk(() => logScreenViewEvent('MyPageTabContainer', '마이페이지')), []);
  // With a new key, React mounts the page again. So it doesn't have the state of the previous member's page.
  return <View style={styles.screen}>{isLoggedIn ? <LoggedInMyPage key={userId} /> : <GuestMyPage />}</View>;
}

const styles = StyleSheet.create({
  screen: { ...clipOverflow, flex: 1, backgroundColor: Colors.base.white },
});

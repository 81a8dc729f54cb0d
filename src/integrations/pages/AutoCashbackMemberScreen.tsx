import { StackActions } from '@react-navigation/native';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { navigate, navigationDispatch } from '@/core/navigation/navigation';
import { WEB } from '@/core/navigation/routeNames';
import { useRouteParams } from '@/core/navigation/useRouteParams';
import { usePageSession } from '@/core/session/usePageSession';
import { useAppSelector } from '@/core/state/store';

import { AutoCashbackPage } from './AutoCashbackPage';
import { CashbackSuccessPopup } from './CashbackSuccessPopup';
import { showCashbackLoginPopup } from './login';
import type { PartnerTargets } from './PartnerPage';
import { getSellMyCarRoute } from './sellMyCar';
import { useStepBack } from './useStepBack';

type Props = { path: string; targets: PartnerTargets };

/** The two pages that know the member and can end in a consultation. */
export function AutoCashbackMemberScreen({ path, targets }: Props) {
  const { from = '' } = useRouteParams();
  const { session, renew } = usePageSession();
  const accessToken = useAppSelector((state) => state.auth.accessToken);
  const stepBack = useStepBack();
  const [hasSucceeded, setSucceeded] = useState(false);

  function askToSignIn(): void {
    // Whoever has signed in again meanwhile is not asked: the page only needs the new token.
    if (accessToken !== session.accessToken) renew();
    else showCashbackLoginPopup({ from }, session.accessToken ? renew : undefined);
  }

  return (
    <View style={styles.screen}>
      <AutoCashbackPage
        path={`${path}?token=${session.accessToken}`}
        title="오토캐시백"
        from={from}
        targets={{
          autoCashbackLogin: askToSignIn,
          consultSuccess: () => setSucceeded(true),
          ...targets,
        }}
      />
      <CashbackSuccessPopup
        isShow={hasSucceeded}
        onLeave={() => {
          stepBack();
          setSucceeded(false);
        }}
        onSellMyCar={() => {
          navigationDispatch(StackActions.pop(1));
          navigate(WEB, getSellMyCarRoute());
          setSucceeded(false);
        }}
      />
    </View>
  );
}

const styles = StyleSheet.create({ screen: { flex: 1 } });

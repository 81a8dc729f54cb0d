/*
 * Shows a hosted cashback page and lays a confirmation popup over it. The page drives the flow:
 * its `consultSuccess` message sets the one state flag, which opens the popup, and both ways out
 * of the popup navigate first and then clear that flag. The caller's `targets` are spread last, so
 * a handler of the same name replaces the login or success handler given here.
 */
import { StackActions } from '@react-navigation/native';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { navigate, navigationDispatch } from '@/core/navigation/navigation';
import { WEB } from '@/core/navigation/routeNames';
import { useRouteParams } from '@/core/navigation/useRouteParams';

import { AutoCashbackPage } from './AutoCashbackPage';
import { CashbackSuccessPopup } from './CashbackSuccessPopup';
import { showCashbackLoginPopup } from './loginPopups';
import type { PartnerTargets } from './PartnerPage';
import { getSellMyCarParams } from './sellMyCar';
import { useGoBackIfPossible } from './useGoBackIfPossible';

type Props = { path: string; targets: PartnerTargets };

/** The cashback pages on which a member can ask for a consultation. A popup confirms the request. */
export function AutoCashbackMemberScreen({ path, targets }: Props) {
  const { from = '' } = useRouteParams();
  const goBackIfPossible = useGoBackIfPossible();
  const [hasSucceeded, setSucceeded] = useState(false);

  return (
    <View style={styles.screen}>
      <AutoCashbackPage
        path={path}
        title="오토캐시백"
        isForMembers
        from={from}
        targets={{
          autoCashbackLogin: () => showCashbackLoginPopup({ from }),
          consultSuccess: () => setSucceeded(true),
          ...targets,
        }}
      />
      <CashbackSuccessPopup
        isShow={hasSucceeded}
        onLeave={() => {
          goBackIfPossible();
          setSucceeded(false);
        }}
        onSellMyCar={() => {
          // Removes this screen from the stack before the sell page opens, so that going back from
          // there doesn't lead to the finished request.
          navigationDispatch(StackActions.pop(1));
          navigate(WEB, getSellMyCarParams());
          setSucceeded(false);
        }}
      />
    </View>
  );
}

const styles = StyleSheet.create({ screen: { flex: 1 } });

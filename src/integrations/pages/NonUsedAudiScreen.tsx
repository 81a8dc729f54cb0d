import { use, useEffect, useEffectEvent } from 'react';

import { logAction } from '@/core/analytics/logAction';
import { useRouteParams } from '@/core/navigation/useRouteParams';
import { LayoutContext } from '@/ui/layout/LayoutContext';

import { CertifiedCarPage } from './CertifiedCarPage';
import { openRoute, createAirbridgeHandler, sendBrazeEvent } from './PartnerPage';

/** The start page of the certified used cars. */
export default function NonUsedAudiScreen() {
  const { from } = useRouteParams();
  const { changeTheme } = use(LayoutContext);

  const reportView = useEffectEvent(() =>
    logAction('view_buy_used_car', '인증 중고차 랜딩', { brand: '아우디', from }),
  );
  useEffect(() => reportView(), []);

  return (
    <CertifiedCarPage
      path=""
      isDark
      targets={{
        navigation: (message) => {
          // Use the light theme while the next screen opens. After that, `AppContainer` sets the theme of that screen.
          if (message.navigationData?.stack?.includes('NonUsed')) changeTheme('light');
          openRoute(message);
        },
        airbridge: createAirbridgeHandler(),
        braze: sendBrazeEvent,
      }}
    />
  );
}

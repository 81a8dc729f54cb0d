/*
 * Shows a car's page in a web view and connects it with the app in both directions. The address is
 * built from the route parameters, the access token of the session and a region. Outward, the
 * token and the IDs of viewed cars are posted through the `page` ref. Inward, a message goes to
 * `handlePageMessage` together with a callback that runs the matching handler of
 * `CarDetailBridge`, with `leave` and `region` as its context. Changes of the page's address set
 * `isOnSubPage`, which is handed to `usePageBack`.
 */
import { useNavigation } from '@react-navigation/native';
import { useEffect, useEffectEvent, useRef, useState } from 'react';

import { sendLogEvent } from '@/core/analytics/eventLog';
import { getCarDetailHost } from '@/core/config/environment';
import { maskSecrets } from '@/core/errors/maskSecrets';
import type { RouteParams } from '@/core/navigation/routeParams';
import { useRouteParams } from '@/core/navigation/useRouteParams';
import { useAppSelector } from '@/core/state/store';
import { isEmpty } from '@/core/utils';
import { NO_ZOOM_IN_SCRIPT } from '@/core/web/pageScripts';
import { isServicePage } from '@/core/web/webAddress';
import { logEvent } from '@/integrations/firebase/firebaseService';
import { runTargetHandler } from '@/integrations/pages/pageMessages';
import { SessionPage } from '@/integrations/pages/SessionPage';
import { useGoBackOrHome } from '@/integrations/pages/useGoBackOrHome';
import { usePageBack } from '@/integrations/pages/usePageBack';
import { usePageSession } from '@/integrations/pages/usePageSession';
import { errorReporter } from '@/platform/errorReporter';
import type { HostedPageHandle } from '@/platform/hostedPage';
import { useSendPostChangesToPage } from '@/posts/useSendPostChangesToPage';

import { getViewedCarGradeIdList } from '../viewedCars';
import { getCarDetailAddress } from './carDetailAddress';
import { CarDetailBridge } from './carDetailTargets';

/** The page of a car. It is a web page of the service, and has its own header. */
export default function CarDetailWebScreen() {
  const { id, from, isGallery, city, division } = useRouteParams<'CarDetail'>();
  const selectedRegion = useAppSelector((state) => state.selectionList.brandSearchCityData);
  // City and division are taken from the same source, so a city from the route is never paired
  // with the division of the stored selection. A route with a city but no division gives an empty
  // `city` parameter in the address.
  const region = city ? { city, division } : selectedRegion;
  const leave = useGoBackOrHome();
  const page = useRef<HostedPageHandle>(null);
  const { session, handlePageMessage } = usePageSession({
    sendToken: (token) => page.current?.post(JSON.stringify({ token }), getCarDetailHost()),
  });
  const { accessToken } = session;
  /** True while the web page shows a sub-page, such as the gallery. Its address then contains `pageName`. */
  const [isOnSubPage, setIsOnSubPage] = useState(false);

  useReportCarView(id, from);
  useSendPostChangesToPage(page, getCarDetailHost());

  usePageBack(page, isOnSubPage);

  /** Sends the web page which cars were viewed on this device. */
  async function sendViewedCarsToPage(url: string): Promise<void> {
    // The loaded address need not belong to the service, for example after the user has followed a
    // link. The viewing history is posted only to pages that pass this check.
    if (!isServicePage(url)) return;
    const viewedCarGradeIdList = await getViewedCarGradeIdList();
    page.current?.post(JSON.stringify({ viewedCarGradeIdList }), url);
  }

  return (
    <SessionPage
      ref={page}
      hasOwnHeader
      url={getCarDetailAddress({ id, isGallery, accessToken, region })}
      title="차량 상세"
      injectedJavaScript={NO_ZOOM_IN_SCRIPT}
      allowsFullscreenVideo
      allowsInlineMediaPlayback
      allowsBackForwardNavigationGestures
      onNavigationStateChange={({ url }) => setIsOnSubPage(url.includes('pageName'))}
      onLoadEnd={(url) => void sendViewedCarsToPage(url)}
      onMessage={(event) =>
        void handlePageMessage(event, () =>
          runTargetHandler(CarDetailBridge, event, { leave, region }, { allowsLocalhost: true }),
        )
      }
    />
  );
}

/** Reports to analytics that the user has opened the page of a car. */
function useReportCarView(id: RouteParams['CarDetail']['id'] | undefined, from: string | undefined): void {
  const navigation = useNavigation();

  // An effect event reads the current `id` and `from` without being a dependency, so the effect
  // below can keep its empty list.
  const reportView = useEffectEvent(() => {
    const filter = from === 'brand_detail_filter' ? 'y' : 'n';
    sendLogEvent({ airbridge: 'view_car_detail' }, { airbridge: { filter } });
    void logEvent('view_car_detail', { from, carGradeId: Number(id) });
  });
  // Runs once per mount. With `id` or `from` as dependencies, a change of the route parameters
  // would count as another view.
  useEffect(() => reportView(), []);

  // The screen can't show a car without an ID. Report how the user came here.
  useEffect(() => {
    if (!isEmpty(id)) return;
    const extras = { routes: maskSecrets(navigation.getState()?.routes), id_cargrade: id };
    errorReporter.captureMessage('id_cargrade없이 차량상세 페이지 진입', extras, 'fatal');
  }, [id, navigation]);
}

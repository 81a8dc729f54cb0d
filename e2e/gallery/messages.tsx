/*
 * Shows in-app messages, the consent sheet, ads and the bars that promote the app. Several of
 * these open only by a call or through their parent's state, so small components open them as soon
 * as they mount. Messages and the cafe banner get their content through the app's own queries and
 * store, and so depend on what the service returns.
 */
import { useEffect, useRef, useState } from 'react';
import { View } from 'react-native';

import { useAppDispatch } from '@/core/state/store';
import { MarketingConsentSheet } from '@/home/prompts/MarketingConsentSheet';
import { AdBannerCarousel } from '@/integrations/ads/AdBannerCarousel';
import { requestAdsMeasureDataLoadAction } from '@/integrations/ads/adsSlice';
import { EntryAdPopup } from '@/integrations/ads/EntryAdPopup';
import { InAppMessageModal, InAppMessageModalView } from '@/integrations/messages/InAppMessageModal';
import { useFetchInAppMessageInfo } from '@/integrations/messages/inAppMessageQueries';
import { WebAppTopBar } from '@/integrations/webBar/WebAppTopBar';
import { WebInstallPrompt } from '@/integrations/webBar/WebInstallPrompt';
import type { BottomSheetHandle } from '@/ui/modals/BottomSheet';

import type { Exhibit } from './exhibit';

/** Opens one of the in-app messages that the service returns for a route. */
function InAppMessage({ routeName, index = 0 }: { routeName: string; index?: number }) {
  // Undefined while the query loads, and also if the route has fewer messages than `index` asks
  // for. In both cases nothing opens.
  const data = useFetchInAppMessageInfo(routeName).data?.[index];
  // Opening a message changes state outside this component, so it has to wait until after the
  // render. The effect runs first without data, and again when the message arrives.
  useEffect(() => {
    if (data) InAppMessageModal.show({ data, closeFn: () => undefined });
  }, [data]);
  // `show` only passes the message on. This view displays it, so it must be mounted as well.
  return <InAppMessageModalView />;
}

function MarketingConsent() {
  const sheet = useRef<BottomSheetHandle>(null);
  // React sets refs before it runs effects, so the sheet is available here. The empty list opens
  // it just once, and closing it doesn't bring it back.
  useEffect(() => sheet.current?.open(), []);
  return <MarketingConsentSheet ref={sheet} />;
}

/**
 * The popup has three ways to close, and here they all do the same: nothing is stored about not
 * showing it again.
 */
function EntryAd() {
  const [isShow, setIsShow] = useState(true);
  const close = () => setIsShow(false);
  return (
    <EntryAdPopup
      target="EntryPopup"
      locationPage="community"
      locationTag1="popup"
      isShow={isShow}
      handleClose={close}
      handleStopViewPress={close}
      handleStopViewTodayPress={close}
    />
  );
}

/** The banner above the list of cafes, which only appears on phones. It loads its content as that screen does. */
function CafeListBanner() {
  const dispatch = useAppDispatch();
  // Requests the banner's content once after mounting, as `dispatch` doesn't change. The `key` is
  // the same as the `target` of the carousel below; change them together.
  useEffect(() => {
    const place = { locationPage: 'cafe', locationTag1: 'top', locationTag2: 'rolling' };
    const device = { deviceType: 'ios', version: '18', scode: '' };
    dispatch(requestAdsMeasureDataLoadAction({ key: 'cafeListTop', ...place, ...device }));
  }, [dispatch]);
  return (
    <AdBannerCarousel
      target="cafeListTop"
      height={72}
      bannerFrom="cafe"
      speed={2}
      isNotNeededPatch
      isAutoplay
    />
  );
}

const ignore = () => undefined;

/**
 * The route's name decides which message the service returns, so the three message exhibits differ
 * only in that name. Their number of buttons comes from the data, not from this code.
 */
export const messages: Exhibit[] = [
  { name: 'marketing-consent', render: () => <MarketingConsent /> },
  { name: 'message-two-buttons', render: () => <InAppMessage routeName="Recommend" /> },
  { name: 'message-one-button', render: () => <InAppMessage routeName="CarDetail" /> },
  { name: 'message-no-button', render: () => <InAppMessage routeName="Search" /> },
  { name: 'entry-ad', render: () => <EntryAd /> },
  {
    name: 'ad-strips',
    // The two strips differ in how they are set up: the first relies on the request of
    // `CafeListBanner`, while the second gets its location as props.
    render: () => (
      <View>
        <CafeListBanner />
        <AdBannerCarousel
          target="carRecommendTopBanner"
          locationPage="landing"
          locationTag1="top"
          locationTag2="rolling"
          borderRadius={8}
          isPadding
          isMargin
        />
      </View>
    ),
  },
  { name: 'web-top-bar', render: () => <WebAppTopBar /> },
  {
    name: 'install-prompts',
    // Shows `type2` at the top and in its default position, and `type1` only in the latter.
    render: () => (
      <View>
        <WebInstallPrompt type="type2" position="top" handleBottomPress={ignore} />
        <WebInstallPrompt type="type1" handleBottomPress={ignore} />
        <WebInstallPrompt type="type2" handleBottomPress={ignore} />
      </View>
    ),
  },
];

/*
 * Puts the sections of the home screen in order and decides which optional parts appear. Login
 * state, platform and remote variables control the spacing and the selling banner. In browsers the
 * sections below the hot keys are left out of the first render and follow in a deferred one, while
 * the app renders them at once. The screen also starts the two password prompts and reports one
 * view when it mounts.
 */
import { useDeferredValue, useEffect, useEffectEvent } from 'react';
import { StyleSheet, View } from 'react-native';

import { sendLogEvent } from '@/core/analytics/eventLog';
import { isWeb } from '@/core/config/platformFlags';
import { isNotDone } from '@/core/format';
import { useRouteParams } from '@/core/navigation/useRouteParams';
import { useIsLoggedIn } from '@/core/session/useIsLoggedIn';
import { useAppSelector } from '@/core/state/store';
import { logScreenViewEvent } from '@/integrations/firebase/firebaseService';
import { VoidSpace } from '@/ui/layout/Placeholders';

import { HomeEventSection } from '../events/HomeEventSection';
import { GreyDivider } from '../GreyDivider';
import { HomeFooter } from './HomeFooter';
import { RecommendScreenTemplate } from './RecommendScreenTemplate';
import { HotKeyGrid } from '../hotKeys/HotKeyGrid';
import { SWITCH_OVER_DATE } from '../hotKeys/openHomeTargets';
import { SellMyCarBanner } from '../hotKeys/SellMyCarBanner';
import { SubHotKeyRow } from '../hotKeys/SubHotKeyRow';
import { HomeBodyTypeSection } from '../popular/HomeBodyTypeSection';
import { PopularPriceRange } from '../popular/PopularPriceRange';
import { HomeHotPostSection } from '../previews/HomeHotPostSection';
import { HomeInterestCarSection } from '../previews/HomeInterestCarSection';
import { HomeOwnerReviewSection } from '../previews/HomeOwnerReviewSection';
import { HomeRecentlyReleasedSection } from '../previews/HomeRecentlyReleasedSection';
import { HomeEntryAd } from '../prompts/HomeEntryAd';
import { MarketingConsentSheet } from '../prompts/MarketingConsentSheet';
import { usePasswordChangeReminder, useTemporaryPasswordNotice } from '../prompts/passwordPrompts';

/** The home screen. Each section loads its own data, and renders nothing if it has nothing to show. */
export default function RecommendTabContainer() {
  // This is the screen the user came from, if the route has that parameter. It is used only in the
  // view event.
  const { from } = useRouteParams();
  // The hook stands on the left of `&&` so that it runs at every render. On the right, a false
  // first operand would skip it, which breaks the rules of hooks.
  const isGuestInApp = !useIsLoggedIn() && !isWeb;
  const hasPoints = useAppSelector((state) => state.orvik.variable.myPage?.point?.enabled);
  // Before the remote variables arrive, this is undefined and counts as switched off. The banner
  // then depends on the date alone.
  const isSellingEnabled = useAppSelector((state) => state.orvik.variable.home?.hotKey?.sellMyCarEnabled);
  // The large buttons at the top fill the screen. Browsers render these buttons first, and then the sections below.
  const rendersSections = useDeferredValue(true, !isWeb);
  // Without the feature for selling cars, the banner opens a page about flooded cars, but only until this date.
  const showsBanner = isSellingEnabled || isNotDone(SWITCH_OVER_DATE);

  useTemporaryPasswordNotice();
  usePasswordChangeReminder();

  // As an effect event, this reads the current `from` without making it a dependency, so a changed
  // parameter doesn't report a second view.
  const reportView = useEffectEvent(() => {
    // "Recommand" is misspelled, but the analytics reports use this name.
    void logScreenViewEvent('RecommandTabContainer', '홈');
    // Without `from`, the event gets an empty object instead of a property that is undefined.
    sendLogEvent({ braze: 'view_home' }, { braze: from ? { from } : {} });
  });
  // The empty list means one report for each mount. Returning to a home screen that stayed mounted
  // reports nothing.
  useEffect(() => reportView(), []);

  // The consent sheet is a sibling of the template, so it isn't part of the scrolling content.
  return (
    <>
      <RecommendScreenTemplate>
        <View style={isGuestInApp && hasPoints && styles.lowered}>
          <HomeEntryAd />
          <VoidSpace height={24} />
          <HotKeyGrid />
          {showsBanner && <SellMyCarBanner />}
          <SubHotKeyRow />
          <GreyDivider heightType={8} marginTop={20} marginBottom={32} />
          {rendersSections && (
            <>
              <HomeEventSection />
              <HomeInterestCarSection />
              <HomeOwnerReviewSection />
              <HomeHotPostSection />
              <HomeBodyTypeSection />
              <PopularPriceRange />
              <HomeRecentlyReleasedSection />
              <HomeFooter />
            </>
          )}
        </View>
      </RecommendScreenTemplate>
      <MarketingConsentSheet />
    </>
  );
}

const styles = StyleSheet.create({ lowered: { marginTop: 2 } });

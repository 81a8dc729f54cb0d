import { queryOptions, useQuery } from '@tanstack/react-query';
import { use, useEffect, useRef, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';

import { LoginRequiredNotice } from '@/accounts/MembersOnly';
import { sendLogEvent } from '@/core/analytics/eventLog';
import { noAutomaticRefetch } from '@/core/api/query';
import { getRefusal } from '@/core/api/requestFailure';
import { openLogin } from '@/core/navigation/navigation';
import { MY_CAR_PRICE } from '@/core/navigation/routeNames';
import type { MyCarPriceForm } from '@/core/navigation/routeParams';
import { useIsScreenFocused } from '@/core/navigation/useIsScreenFocused';
import { useRouteParams } from '@/core/navigation/useRouteParams';
import { useIsLoggedIn } from '@/core/session/useIsLoggedIn';
import { Colors } from '@/core/theme';
import { ScreenHeader } from '@/ui/headers/ScreenHeader';
import { LoadFailure } from '@/ui/layout/LoadFailure';
import { Skeleton } from '@/ui/layout/Placeholders';
import { SectionDivider } from '@/ui/layout/SectionDivider';
import { Popup } from '@/ui/overlays/Popup';
import { useLoadingOverlay } from '@/ui/overlays/useLoadingOverlay';

import { CurrentPriceSection } from './CurrentPriceSection';
import { openPlateForm } from './leaveResult';
import { MyCarPriceFaq } from './MyCarPriceFaq';
import { MyCarPriceHeader, MY_CAR_PRICE_TITLE } from './MyCarPriceHeader';
import { MyCarPriceProvider } from './MyCarPriceProvider';
import { PriceAlertBar } from './PriceAlertBar';
import { PriceForecastTable } from './PriceForecastTable';
import { SellAndLoanLinks } from './SellAndLoanLinks';
import { MyCarInfoCard } from '../card/MyCarInfoCard';
import { PriceChart } from '../chart/PriceChart';
import { view_events } from '../eventDescriptors';
import { fetchMyCarPriceInCache, getLastLookupForm } from '../myCarPriceApi';
import { MyCarPriceContext } from '../MyCarPriceContext';
import { isForm } from '../records';

const FAILURE = '차량 시세를 불러오지 못했습니다.';

/** Asks guests to log in, because only members can see the price of their car. */
const showLoginPopup = () =>
  Popup.show({
    title: '차량 시세 업데이트 알림',
    description:
      '이번달 차량 시세 정보가 업데이트 되었습니다. 로그인 후 마이페이지에서 이번달 내 차 시세를 바로 확인해보세요!',
    rightButtonTitle: '로그인 하기',
    rightButtonPressed: () => openLogin({ routeName: MY_CAR_PRICE }),
  });

/** Shows the member what their car is worth today, and a forecast for the next years. Guests are asked to log in. */
export default function MyCarPriceScreen() {
  const isLoggedIn = useIsLoggedIn();
  const isShownToGuest = useIsScreenFocused() && !isLoggedIn;
  // Show the popup only once, and only to somebody who opens the screen as a guest. If a member's session ends on this
  // screen, the login opens instead.
  const shouldShowPopup = useRef(!isLoggedIn);
  useEffect(() => {
    if (!isShownToGuest || !shouldShowPopup.current) return;
    shouldShowPopup.current = false;
    showLoginPopup();
  }, [isShownToGuest]);

  return (
    <View style={styles.screen}>
      {isLoggedIn ? (
        <MyCarPriceForMember />
      ) : (
        <>
          <ScreenHeader title={MY_CAR_PRICE_TITLE} />
          <LoginRequiredNotice />
        </>
      )}
    </View>
  );
}

/** The result for a member. Until the inputs for the lookup are known, only the header is shown. */
function MyCarPriceForMember() {
  const { form, retry } = useLookupForm();
  const isLoading = !form && !retry;
  useLoadingOverlay(isLoading);

  useEffect(() => {
    const { eventName, eventData } = view_events['viewMycarPrice내 차 시세 화면'].payload;
    sendLogEvent({ braze: eventName }, { braze: { ...eventData, created: new Date().toISOString() } });
  }, []);

  if (!form) {
    return (
      <>
        <ScreenHeader title={MY_CAR_PRICE_TITLE} />
        {retry && <LoadFailure text={FAILURE} onRetry={retry} />}
      </>
    );
  }
  return (
    <MyCarPriceProvider form={form}>
      <MyCarPriceHeader />
      <ScrollView keyboardShouldPersistTaps="handled">
        <MyCarInfoCard />
        <SectionDivider height={10} />
        <PriceSections />
        <SellAndLoanLinks />
        <MyCarPriceFaq />
      </ScrollView>
      <PriceAlertBar />
    </MyCarPriceProvider>
  );
}

/** The sections with the prices. Without prices, a placeholder or a message takes their place. */
function PriceSections() {
  const { priceState, lookUpAgain } = use(MyCarPriceContext);
  if (priceState === 'loading') return <PricesSkeleton />;
  if (priceState === 'failed') return <LoadFailure text={FAILURE} onRetry={lookUpAgain} />;
  if (priceState === 'none') return <LoadFailure text="현재 산정된 시세가 없습니다." />;
  return (
    <>
      <CurrentPriceSection />
      <PriceChart />
      <PriceForecastTable />
    </>
  );
}

/** Grey boxes in place of the prices while they load. */
const PricesSkeleton = () => (
  <View aria-busy style={styles.skeleton}>
    <Skeleton width={60} height={14} />
    <Skeleton width={180} height={44} />
    <Skeleton width={240} height={32} />
    <Skeleton width={300} height={180} />
  </View>
);

/** Fetches the inputs of the member's last lookup. Returns null if the member has never looked up a car. */
async function fetchLastForm(): Promise<MyCarPriceForm | null> {
  try {
    return getLastLookupForm(await fetchMyCarPriceInCache()) ?? null;
  } catch (failure) {
    const { status } = getRefusal(failure) ?? {};
    if (status === 400 || status === 404) return null;
    throw failure;
  }
}

/**
 * Runs whenever the screen opens. The result is not cached, because the member may have looked up another car on another
 * device.
 */
const LAST_FORM_QUERY = queryOptions({
  queryKey: ['myCarLastForm'],
  queryFn: fetchLastForm,
  retry: false,
  networkMode: 'always',
  staleTime: Infinity,
  gcTime: 0,
  ...noAutomaticRefetch,
});

/**
 * Returns the inputs for the lookup as `form`. If the user has just typed them, they are in the route. Otherwise, the
 * server returns the inputs of the member's last lookup. If that request fails, `retry` repeats it.
 */
function useLookupForm(): { form?: MyCarPriceForm; retry?: () => void } {
  const isFocused = useIsScreenFocused();
  const { form: routeForm } = useRouteParams<'MyCarPrice'>();
  const { data: storedForm, error, refetch } = useQuery(LAST_FORM_QUERY);

  // `form` contains the inputs that were received last, from the route or from the server. The other two fields
  // are only stored to notice when the route or the server has new inputs.
  const [latest, setLatest] = useState<{
    form?: MyCarPriceForm;
    routeForm?: unknown;
    storedForm?: unknown;
  }>({});
  const hasNewStoredForm = storedForm !== latest.storedForm;
  const hasNewRouteForm = routeForm !== latest.routeForm;
  if (hasNewStoredForm || hasNewRouteForm) {
    const newForm = hasNewStoredForm ? storedForm : routeForm;
    // If the user opens a push while this screen is open, the route loses its inputs. Keep the previous ones then.
    const form = isForm(newForm) ? newForm : latest.form;
    setLatest({ form, routeForm, storedForm });
  }

  const hasNeverLookedUp = !latest.form && storedForm === null;
  useEffect(() => {
    if (hasNeverLookedUp && isFocused) openPlateForm({ canReuseOpenForm: true });
  }, [hasNeverLookedUp, isFocused]);

  return { form: latest.form, retry: error ? () => void refetch() : undefined };
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: Colors.base.white },
  skeleton: { gap: 14, paddingVertical: 30, paddingHorizontal: 20 },
});

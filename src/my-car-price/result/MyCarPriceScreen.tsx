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
import { startOver } from './leaveResult';
import { MyCarPriceFaq } from './MyCarPriceFaq';
import { MyCarPriceHeader, TITLE } from './MyCarPriceHeader';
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

const askToSignIn = () =>
  Popup.show({
    title: '차량 시세 업데이트 알림',
    description:
      '이번달 차량 시세 정보가 업데이트 되었습니다. 로그인 후 마이페이지에서 이번달 내 차 시세를 바로 확인해보세요!',
    rightButtonTitle: '로그인 하기',
    rightButtonPressed: () => openLogin({ routeName: MY_CAR_PRICE }),
  });

/** What the member's car is worth, today and in the years to come. */
export default function MyCarPriceScreen() {
  const isLoggedIn = useIsLoggedIn();
  const isGuestInFront = useIsScreenFocused() && !isLoggedIn;
  // Where the session ends later, the login has opened by itself.
  const hasAsked = useRef(isLoggedIn);
  useEffect(() => {
    if (!isGuestInFront || hasAsked.current) return;
    hasAsked.current = true;
    askToSignIn();
  }, [isGuestInFront]);

  return (
    <View style={styles.screen}>
      {isLoggedIn ? (
        <Result />
      ) : (
        <>
          <ScreenHeader title={TITLE} />
          <LoginRequiredNotice />
        </>
      )}
    </View>
  );
}

function Result() {
  const { form, reload } = useForm();
  useLoadingOverlay(!form && !reload);

  useEffect(() => {
    const { eventName, eventData } = view_events['viewMycarPrice내 차 시세 화면'].payload;
    sendLogEvent({ braze: eventName }, { braze: { ...eventData, created: new Date().toISOString() } });
  }, []);

  if (!form) {
    return (
      <>
        <ScreenHeader title={TITLE} />
        {reload && <LoadFailure text={FAILURE} onRetry={reload} />}
      </>
    );
  }
  return (
    <MyCarPriceProvider form={form}>
      <MyCarPriceHeader />
      <ScrollView keyboardShouldPersistTaps="handled">
        <MyCarInfoCard />
        <SectionDivider height={10} />
        <Prices />
        <SellAndLoanLinks />
        <MyCarPriceFaq />
      </ScrollView>
      <PriceAlertBar />
    </MyCarPriceProvider>
  );
}

function Prices() {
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

const PricesSkeleton = () => (
  <View aria-busy style={styles.skeleton}>
    <Skeleton width={60} height={14} />
    <Skeleton width={180} height={44} />
    <Skeleton width={240} height={32} />
    <Skeleton width={300} height={180} />
  </View>
);

/** Asked for at each opening: the member may have looked another car up elsewhere. */
const LAST_FORM = queryOptions({
  queryKey: ['myCarLastForm'],
  queryFn: async () => {
    const form = getLastLookupForm(await fetchMyCarPriceInCache());
    if (!form) throw new Error('The reply names no car.');
    return form;
  },
  retry: false,
  networkMode: 'always',
  staleTime: Infinity,
  gcTime: 0,
  ...noAutomaticRefetch,
});

/**
 * The form that came last: that of the route, or that of the last lookup, which knows the mileage. `reload` is
 * there when neither could be had. Who has made no lookup yet begins with one.
 */
function useForm(): { form?: MyCarPriceForm; reload?: () => void } {
  const isFocused = useIsScreenFocused();
  const { form: routeForm } = useRouteParams<'MyCarPrice'>();
  const { data: lastForm, error, refetch } = useQuery(LAST_FORM);

  const [held, setHeld] = useState<{ form?: MyCarPriceForm; routeForm?: unknown; lastForm?: unknown }>({});
  if (routeForm !== held.routeForm || lastForm !== held.lastForm) {
    const newest = lastForm === held.lastForm ? routeForm : lastForm;
    setHeld({ form: isForm(newest) ? newest : held.form, routeForm, lastForm });
  }

  const isNewcomer = !held.form && getRefusal(error)?.status === 404;
  useEffect(() => {
    if (isNewcomer && isFocused) startOver(true);
  }, [isNewcomer, isFocused]);

  return { form: held.form, reload: error && !isNewcomer ? () => void refetch() : undefined };
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: Colors.base.white },
  skeleton: { gap: 14, paddingVertical: 30, paddingHorizontal: 20 },
});

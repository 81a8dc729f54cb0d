import { useIsFetching } from '@tanstack/react-query';
import { useEffect, useState } from 'react';
import { ScrollView, StyleSheet } from 'react-native';

import { useFetchUserRecentlyViewedCar } from '@/accounts/userQueries';
import { CarList } from '@/cars/list/CarList';
import { GUEST_CAR_RECENT_VIEW, USER_CAR_VIEW_GRADE } from '@/core/api/apiPaths';
import { queryClient } from '@/core/api/query';
import { useIsScreenFocused } from '@/core/navigation/useIsScreenFocused';
import { useIsLoggedIn } from '@/core/session/useIsLoggedIn';
import { LoadFailure } from '@/ui/layout/LoadFailure';
import { EmptyListNotice } from '@/ui/lists/EmptyListNotice';
import { useLoadingOverlay } from '@/ui/overlays/useLoadingOverlay';

import { getViewedCarGradeIdList } from '../viewedCars';
import { useFetchGuestViewedCarList } from './guestInterest';
import { CARS_NOT_LOADED, INTEREST_ORIGIN } from './interestEvents';

/** The server knows what a member has viewed. What a guest has, only the device knows. */
export function RecentlyViewedTab({ isActive }: { isActive: boolean }) {
  const isFocused = useIsScreenFocused();
  const isLoggedIn = useIsLoggedIn();
  const [gradeIds, setGradeIds] = useState<string>();

  useEffect(() => {
    if (isFocused && !isLoggedIn)
      void getViewedCarGradeIdList().then((ids) => ids && setGradeIds(ids.join(',')));
  }, [isFocused, isLoggedIn]);

  const ofMember = useFetchUserRecentlyViewedCar(isActive);
  const ofGuest = useFetchGuestViewedCarList({ gradeIds, isCorrectTab: isActive });
  const cars = (isLoggedIn ? ofMember : ofGuest)?.data;
  const queryKey = [isLoggedIn ? USER_CAR_VIEW_GRADE : GUEST_CAR_RECENT_VIEW];
  const isFetching = useIsFetching({ queryKey }) > 0;
  const [hasAsked, setHasAsked] = useState(false);
  if (isFetching && !hasAsked) setHasAsked(true);
  useLoadingOverlay(isFetching && !cars);

  if (!isActive) return null;
  if (cars && !cars.length) return <EmptyListNotice text="최근 본 차량이 없습니다." />;
  if (!cars && hasAsked && !isFetching) {
    return (
      <LoadFailure text={CARS_NOT_LOADED} onRetry={() => void queryClient.refetchQueries({ queryKey })} />
    );
  }
  return (
    <ScrollView contentContainerStyle={styles.list}>
      <CarList {...INTEREST_ORIGIN} isButtonList eventAction="최근 본 차량 리스트" list={cars} />
    </ScrollView>
  );
}

const styles = StyleSheet.create({ list: { paddingHorizontal: 20 } });

/*
 * Lists recently viewed cars from one of two sources, chosen by the login state. For a guest, the
 * IDs are read from the device, joined into text and used to request the cars; for a member, a
 * separate query supplies them. Both hooks always run, and the result of one is used. The state of
 * the requests is read from the query cache, to tell loading from failure.
 */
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
import { LOAD_FAILURE_TEXT, INTEREST_LIST_PROPS } from './interestEvents';

/** The cars that the user has viewed last. The server stores the list of a member, and the device that of a guest. */
export function RecentlyViewedTab({ isActive }: { isActive: boolean }) {
  const isFocused = useIsScreenFocused();
  const isLoggedIn = useIsLoggedIn();
  const [gradeIds, setGradeIds] = useState<string>();

  // Focus is a dependency, so the IDs are read again when a guest returns from the page of a car.
  // If the joined text is unchanged, the state and the query key stay the same.
  useEffect(() => {
    if (isFocused && !isLoggedIn)
      void getViewedCarGradeIdList().then((ids) => {
        if (ids) setGradeIds(ids.join(','));
      });
  }, [isFocused, isLoggedIn]);

  const memberCars = useFetchUserRecentlyViewedCar(isActive);
  const guestCars = useFetchGuestViewedCarList({ gradeIds, isActive });
  const cars = (isLoggedIn ? memberCars : guestCars)?.data;
  const queryKey = [isLoggedIn ? USER_CAR_VIEW_GRADE : GUEST_CAR_RECENT_VIEW];
  // Query keys match by prefix, so this also counts guest requests whose key continues with the
  // IDs.
  const isFetching = useIsFetching({ queryKey }) > 0;
  // The hooks above return no error. If a request has ended and there are no cars, it has failed.
  const [hasStartedFetching, setHasStartedFetching] = useState(false);
  // Setting state during rendering is allowed here because the condition turns false at once.
  // Without the flag, the time before the first request would look like a failure.
  if (isFetching && !hasStartedFetching) setHasStartedFetching(true);
  const hasFailed = !cars && hasStartedFetching && !isFetching;
  useLoadingOverlay(isFetching && !cars);

  // This return must stay below the hooks, which have to run in the same order in each render.
  if (!isActive) return null;
  if (cars && !cars.length) return <EmptyListNotice text="최근 본 차량이 없습니다." />;
  if (hasFailed) {
    return (
      <LoadFailure text={LOAD_FAILURE_TEXT} onRetry={() => void queryClient.refetchQueries({ queryKey })} />
    );
  }
  return (
    <ScrollView contentContainerStyle={styles.list}>
      <CarList {...INTEREST_LIST_PROPS} isButtonList eventAction="최근 본 차량 리스트" list={cars} />
    </ScrollView>
  );
}

const styles = StyleSheet.create({ list: { paddingHorizontal: 20 } });

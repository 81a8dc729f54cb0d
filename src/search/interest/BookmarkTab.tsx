import { useEffect } from 'react';
import { Image, ScrollView, StyleSheet, View } from 'react-native';

import {
  handleBookmarkedCarDataLoadAction,
  handleBookmarkedCarDataSuccessAction,
  handleInterestedCarDataResetAction,
} from '@/accounts/userSlice';
import { fetchBookmarkedCarData } from '@/cars/carApi';
import { CarList } from '@/cars/list/CarList';
import type { CarListItem } from '@/cars/list/types';
import { openLogin } from '@/core/navigation/navigation';
import { useIsScreenFocused } from '@/core/navigation/useIsScreenFocused';
import { useOnFocusOrForeground } from '@/core/navigation/useOnFocusOrForeground';
import { useIsLoggedIn } from '@/core/session/useIsLoggedIn';
import { getStore, useAppDispatch, useAppSelector } from '@/core/state/store';
import { Colors } from '@/core/theme';
import { isEmpty } from '@/core/utils';
import { EventButton } from '@/ui/buttons/EventButton';
import { LoadFailure } from '@/ui/layout/LoadFailure';
import { useLoadingOverlay } from '@/ui/overlays/useLoadingOverlay';
import { useIsMounted } from '@/ui/scroll/scrollHooks';
import { Typography } from '@/ui/text/Typography';

import { LOAD_FAILURE_TEXT, INTEREST_LIST_PROPS, reportInterestClick } from './interestEvents';

/** Updates the visible list after the bookmarks have been loaded again. New bookmarks come first. */
function mergeBookmarkedCars(visibleCars: CarListItem[], loadedCars: CarListItem[]): CarListItem[] {
  const findCar = (cars: CarListItem[], { id_cargrade }: CarListItem) =>
    cars.find((car) => car.id_cargrade === id_cargrade);
  return [
    ...loadedCars.filter((car) => !findCar(visibleCars, car)),
    // If a bookmark was removed, the car stays in the list, so that the user can set the bookmark again.
    ...visibleCars.map((car) => findCar(loadedCars, car) ?? { ...car, isBookmarkRemoved: true }),
  ];
}

/** The cars that the member has bookmarked. Guests see a button for the login instead. */
export function BookmarkTab({ isActive }: { isActive: boolean }) {
  const dispatch = useAppDispatch();
  const isMounted = useIsMounted();
  const isFocused = useIsScreenFocused();
  const isLoggedIn = useIsLoggedIn();
  const cars = useAppSelector(({ user }) => user.bookmarkedCarData);
  const isLoading = useAppSelector(({ user }) => user.isBookmarkedCarDataRequesting);
  const hasFailed = useAppSelector(({ user }) => !isEmpty(user.bookmarkedCarErrorData));
  const hasCars = cars?.length > 0;
  const load = () => void dispatch(handleBookmarkedCarDataLoadAction());
  useLoadingOverlay(isLoading);

  // Load the bookmarks when the screen opens, even if the other tab is selected. `isMounted` is false at that moment.
  const shouldLoad = isActive || !isMounted;
  useEffect(() => {
    if (isFocused && isLoggedIn && shouldLoad && !hasCars) dispatch(handleBookmarkedCarDataLoadAction());
  }, [isFocused, isLoggedIn, shouldLoad, hasCars, dispatch]);

  // The user may have changed bookmarks on the page of a car. If this request fails, the old list stays.
  const refreshBookmarks = async () => {
    const loadedCars = await fetchBookmarkedCarData().catch(() => undefined);
    const hasListChangedMeanwhile = getStore().getState().user.bookmarkedCarData !== cars;
    if (!loadedCars || hasListChangedMeanwhile) return;
    dispatch(handleBookmarkedCarDataSuccessAction(mergeBookmarkedCars(cars, loadedCars)));
  };
  useOnFocusOrForeground(() => {
    if (hasCars) void refreshBookmarks();
  });

  // Clear the list when the screen closes.
  useEffect(() => () => void dispatch(handleInterestedCarDataResetAction()), [dispatch]);

  if (!isMounted) return null;
  if (!isLoggedIn) return <LoginPrompt />;
  if (hasFailed) return <LoadFailure text={LOAD_FAILURE_TEXT} onRetry={load} />;
  if (!hasCars) return isLoading ? null : <NoBookmarks />;
  return (
    <>
      <View style={styles.limit}>
        <Typography.L12 color={Colors.base.grey600}>북마크는 최대 5개까지 가능합니다.</Typography.L12>
      </View>
      <ScrollView scrollsToTop={isActive} contentContainerStyle={styles.list}>
        <CarList
          {...INTEREST_LIST_PROPS}
          isBookmark
          isButtonList
          eventAction="북마크 차량 리스트"
          list={cars}
        />
      </ScrollView>
    </>
  );
}

const NoBookmarks = () => (
  <Image
    alt="북마크한 차량이 없습니다."
    source={require('@/Assets/Images/Bookmark/no_bookmark.png')}
    resizeMode="contain"
    style={styles.picture}
  />
);

/** Asks a guest to log in. Only members can bookmark cars. */
function LoginPrompt() {
  function openLoginScreen(): void {
    openLogin({ from: INTEREST_LIST_PROPS.from });
    reportInterestClick('로그인');
  }

  return (
    <View style={styles.prompt}>
      <Typography.P15 color={Colors.base.grey700} style={styles.promptText}>
        {'관심차량의 북마크 기능은\n로그인 후 사용가능합니다.'}
      </Typography.P15>
      <EventButton style={styles.login} onPress={openLoginScreen}>
        <Typography.L14 isBold color={Colors.base.white}>
          로그인
        </Typography.L14>
      </EventButton>
    </View>
  );
}

const styles = StyleSheet.create({
  limit: { paddingVertical: 10, paddingHorizontal: 20, backgroundColor: Colors.base.grey100 },
  list: { paddingHorizontal: 20 },
  picture: { width: '100%', height: 360, marginTop: 60 },
  prompt: { flex: 1, paddingBottom: 80, alignItems: 'center', justifyContent: 'center', gap: 20 },
  promptText: { textAlign: 'center' },
  login: {
    width: 160,
    height: 44,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 4,
    backgroundColor: Colors.primary.red_kavrin,
  },
});

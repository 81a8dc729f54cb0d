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

import { CARS_NOT_LOADED, INTEREST_ORIGIN, reportInterestClick } from './interestEvents';

/** A row stays for the visit when its bookmark has gone, so that this can be taken back. New ones come first. */
function mergeRows(shown: CarListItem[], loaded: CarListItem[]): CarListItem[] {
  const findIn = (cars: CarListItem[], { id_cargrade }: CarListItem) =>
    cars.find((car) => car.id_cargrade === id_cargrade);
  return [
    ...loaded.filter((car) => !findIn(shown, car)),
    ...shown.map((car) => findIn(loaded, car) ?? { ...car, isBookmarkRemoved: true }),
  ];
}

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

  // Every visit begins on the bookmarks, also one that is shown the other tab at once.
  const isWanted = isActive || !isMounted;
  useEffect(() => {
    if (isFocused && isLoggedIn && isWanted && !hasCars) dispatch(handleBookmarkedCarDataLoadAction());
  }, [isFocused, isLoggedIn, isWanted, hasCars, dispatch]);

  // Cars are marked on their own pages. Nobody has asked for the new list: where it fails, the old one stays.
  const followMarks = async () => {
    const loaded = await fetchBookmarkedCarData().catch(() => undefined);
    const isStillShown = getStore().getState().user.bookmarkedCarData === cars;
    if (Array.isArray(loaded) && isStillShown)
      dispatch(handleBookmarkedCarDataSuccessAction(mergeRows(cars, loaded)));
  };
  useOnFocusOrForeground(() => {
    if (hasCars) void followMarks();
  });

  useEffect(() => () => void dispatch(handleInterestedCarDataResetAction()), [dispatch]);

  if (!isMounted) return null;
  if (!isLoggedIn) return <LoginPrompt />;
  if (hasFailed) return <LoadFailure text={CARS_NOT_LOADED} onRetry={load} />;
  if (!hasCars) return isLoading ? null : <NoBookmark />;
  return (
    <>
      <View style={styles.limit}>
        <Typography.L12 color={Colors.base.grey600}>북마크는 최대 5개까지 가능합니다.</Typography.L12>
      </View>
      <ScrollView scrollsToTop={isActive} contentContainerStyle={styles.list}>
        <CarList {...INTEREST_ORIGIN} isBookmark isButtonList eventAction="북마크 차량 리스트" list={cars} />
      </ScrollView>
    </>
  );
}

const NoBookmark = () => (
  <Image
    alt="북마크한 차량이 없습니다."
    source={require('@/Assets/Images/Bookmark/no_bookmark.png')}
    resizeMode="contain"
    style={styles.picture}
  />
);

function LoginPrompt() {
  function logIn(): void {
    openLogin({ from: INTEREST_ORIGIN.from });
    reportInterestClick('로그인');
  }

  return (
    <View style={styles.prompt}>
      <Typography.P15 color={Colors.base.grey700} style={styles.promptText}>
        {'관심차량의 북마크 기능은\n로그인 후 사용가능합니다.'}
      </Typography.P15>
      <EventButton style={styles.login} onPress={logIn}>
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

import { useEffect, useState } from 'react';

import { useFetchUserInterestedCarPreview } from '@/accounts/userQueries';
import { CarList } from '@/cars/list/CarList';
import { logAction } from '@/core/analytics/logAction';
import { USER_CAR_INTEREST } from '@/core/api/apiPaths';
import { queryClient } from '@/core/api/query';
import { navigate } from '@/core/navigation/navigation';
import { INTERESTED_CAR } from '@/core/navigation/routeNames';
import { useIsScreenFocused } from '@/core/navigation/useIsScreenFocused';
import { useIsLoggedIn } from '@/core/session/useIsLoggedIn';
import { useFetchGuestInterestedCarPreview } from '@/search/interest/guestInterest';
import { BOOKMARK_INDEX, RECENTLY_VIEWED_INDEX } from '@/search/tabIndexes';
import { getViewedCarGradeIdList } from '@/search/viewedCars';
import { TitledSection } from '@/ui/layout/TitledSection';
import { lazyScreen } from '@/ui/screens/lazyScreen';

// Only users who have viewed a car see this list. So browsers load the script of the list only for them.
const HomeSimilarCarList = lazyScreen(
  async () => ({
    default: (await import('./HomeSimilarCarList')).HomeSimilarCarList,
  }),
  { isOptional: true },
);

const EVENT = 'home_liked_car_click';

/** Two sections of the home screen: the cars that interest the user, and cars similar to the last viewed car. */
export function HomeInterestCarSection() {
  const isLoggedIn = useIsLoggedIn();
  const [viewedIds, setViewedIds] = useState<string>();
  const carsViewedOnDevice = useFetchGuestInterestedCarPreview(viewedIds)?.data;
  const memberInterest = useFetchUserInterestedCarPreview()?.data;

  // The user views and bookmarks cars on other screens. So load these cars again whenever the home screen is focused.
  const isFocused = useIsScreenFocused();
  useEffect(() => {
    if (!isFocused) return;
    void getViewedCarGradeIdList().then((ids) => ids && setViewedIds(ids.join(',')));
    void queryClient.invalidateQueries({ queryKey: [USER_CAR_INTEREST] }, { cancelRefetch: false });
  }, [isFocused]);

  // For members, the server sends either the bookmarked or the recently viewed cars.
  const isBookmark = memberInterest?.type === 'BOOKMARK';
  const cars = isLoggedIn ? memberInterest?.list : carsViewedOnDevice;
  const lastViewedCar = carsViewedOnDevice?.[0];

  function openInterestedCars(): void {
    logAction(EVENT, '관심차량 버튼');
    navigate(INTERESTED_CAR, { tabIndex: isBookmark ? BOOKMARK_INDEX : RECENTLY_VIEWED_INDEX, from: 'home' });
  }

  return (
    <>
      {Boolean(cars?.length) && (
        <TitledSection
          title="관심 차량"
          marginTop={0}
          marginBottom={34}
          titleMarginBottom={8}
          isTitlePressable
          handleTitlePress={openInterestedCars}
        >
          <CarList
            isButtonList
            isBookmark={isBookmark}
            list={cars}
            from="home_interest_car"
            eventCategory={EVENT}
            eventAction={isBookmark ? '북마크 차량 리스트' : '최근 본 차량 리스트'}
          />
        </TitledSection>
      )}
      {lastViewedCar && (
        <HomeSimilarCarList modelName={lastViewedCar.model} carGradeId={lastViewedCar.id_cargrade} />
      )}
    </>
  );
}

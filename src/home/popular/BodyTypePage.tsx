import { useQuery } from '@tanstack/react-query';
import { ScrollView } from 'react-native';

import { CarList } from '@/cars/list/CarList';
import { retryFailedQueries, sameForEveryone } from '@/core/api/query';
import { useLoadingOverlay } from '@/ui/overlays/useLoadingOverlay';

import { fetchBodyTypesViewMoreListData } from '../recommendApi';
import type { BodyType } from './bodyTypes';
import { CarsLoadingOrFailure, CarListNotice } from './ListNotice';

/** Loads the popular cars with a body style. `bodyTypeName` is its Korean name, such as "세단" for sedans. */
function useFetchPopularBodyType(bodyTypeName: string) {
  const { data, isLoading, isError } = useQuery({
    queryKey: [`bodyType_${bodyTypeName}`],
    queryFn: () => fetchBodyTypesViewMoreListData(bodyTypeName),
    ...sameForEveryone,
  });
  return { carData: data, isLoading, isError };
}

type Props = { bodyType: BodyType; activeIndex: number };

/** The full list of popular cars with one body style. `activeIndex` is the index of the selected tab. */
export function BodyTypePage({ bodyType, activeIndex }: Props) {
  const name = bodyType.params;
  const { carData, isLoading, isError } = useFetchPopularBodyType(name);

  // `isLoading` is false while the device is offline. So the overlay doesn't cover the screen then.
  useLoadingOverlay(isLoading);

  // The retry button also loads the other tabs that have failed.
  if (!carData) return <CarsLoadingOrFailure query={{ isError, refetch: retryFailedQueries }} />;
  if (!carData.length) return <CarListNotice />;
  // On iOS, a tap on the status bar scrolls the list to its top, but only if no other list has `scrollsToTop`.
  const isActive = bodyType.index === activeIndex;
  return (
    <ScrollView scrollsToTop={isActive}>
      <CarList
        isRankingTag
        isRankingBlock
        list={carData}
        from="bodytype_car"
        eventCategory="home_bodytype_car_detail_click"
        eventAction={`[${name}] 더보기 > 차량 리스트`}
      />
    </ScrollView>
  );
}

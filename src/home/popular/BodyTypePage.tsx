import { useQuery } from '@tanstack/react-query';
import { ScrollView } from 'react-native';

import { CarList } from '@/cars/list/CarList';
import { retryFailedQueries, sameForEveryone } from '@/core/api/query';
import { useLoadingOverlay } from '@/ui/overlays/useLoadingOverlay';

import { fetchBodyTypesViewMoreListData } from '../recommendApi';
import type { BodyType } from './bodyTypes';
import { CarsLoadingOrFailure, CarListNotice } from './ListNotice';

function useFetchPopularBodyType(name: string) {
  const { data, isLoading, isError } = useQuery({
    queryKey: [`bodyType_${name}`],
    queryFn: () => fetchBodyTypesViewMoreListData(name),
    ...sameForEveryone,
  });
  return { carData: data, isLoading, isError };
}

type Props = { params: BodyType; activeIndex: number };

export function BodyTypePage({ params: { params: name, index }, activeIndex }: Props) {
  const { carData, isLoading, isError } = useFetchPopularBodyType(name);

  // The overlay covers the whole app: it goes with the page, and never waits for a network that is down.
  useLoadingOverlay(isLoading);

  // One tap loads what has failed in the other tabs, too.
  if (!carData) return <CarsLoadingOrFailure query={{ isError, refetch: retryFailedQueries }} />;
  if (!carData.length) return <CarListNotice />;
  return (
    <ScrollView scrollsToTop={index === activeIndex}>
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

import { useQuery } from '@tanstack/react-query';
import { ScrollView } from 'react-native';

import { CarList } from '@/cars/list/CarList';
import { useLoadingOverlay } from '@/ui/overlays/screenLoading';

import { fetchBodyTypesViewMoreListData } from '../recommendApi';
import type { BodyType } from './bodyTypes';
import { ListNotice } from './ListNotice';

/** A failed request counts as a success without a list. */
export function useFetchPopularBodyType(name: string) {
  const { isSuccess, data, isLoading } = useQuery({
    queryKey: [`bodyType_${name}`],
    queryFn: async () => (await fetchBodyTypesViewMoreListData(name)).data?.data ?? null,
  });
  return { isSuccess, carData: data, isLoading };
}

type Props = { params: BodyType; activeIndex: number };

export function BodyTypePage({ params: { params: name, index }, activeIndex }: Props) {
  const { carData, isLoading } = useFetchPopularBodyType(name);

  // The overlay covers the whole app: it goes with the page, and never waits for a network that is down.
  useLoadingOverlay(isLoading);

  if (isLoading) return <ListNotice text="차량을 조회중입니다." />;
  if (!carData?.length) return <ListNotice />;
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

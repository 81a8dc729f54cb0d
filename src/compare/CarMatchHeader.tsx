import { sendLogEvent } from '@/core/analytics/eventLog';
import { CAR_COMPARE_CAR_ALL, V7 } from '@/core/api/apiPaths';
import { apiClient, type MainApiEnvelope } from '@/core/api/http';
import { MOBILE_WEB_URL } from '@/core/config/environment';
import { useRouteParams } from '@/core/navigation/useRouteParams';
import { ScreenHeader } from '@/ui/headers/ScreenHeader';
import { onShare } from '@/ui/share/share';

type CarMatchParams = { firstCompareId: string | number; secondCompareId: string | number };
type ComparedCar = { basic_info: { brand: string; model: string; grade: string } };
type Comparison = MainApiEnvelope<{ first_compare: ComparedCar; second_compare: ComparedCar }>;

const nameOf = ({ basic_info: { brand, model, grade } }: ComparedCar) => `${brand} ${model} ${grade}`;

/** Shares the comparison by its production address, also from the development environment. */
export async function shareCarMatch({
  firstCompareId,
  secondCompareId,
}: Partial<CarMatchParams>): Promise<void> {
  const pair = `${firstCompareId}/${secondCompareId}`;
  const reply = await apiClient.get<Comparison>(`/${V7}/${CAR_COMPARE_CAR_ALL}/${pair}`).catch(() => null); // Without the cars' names there is nothing to share.
  const cars = reply?.data.data;
  if (!cars) return;
  sendLogEvent({ airbridge: 'vs_car_result_click' }, { airbridge: { action: '공유하기' } });
  await onShare({
    contentType: 'car-match',
    url: `${MOBILE_WEB_URL.pro}/car-match/${pair}`,
    title: `크기부터 옵션까지 VS 차량 비교\n\n${nameOf(cars.first_compare)}\nVS\n${nameOf(cars.second_compare)}\n`,
  });
}

export function CarMatchHeader() {
  const params = useRouteParams<'CarMatch'>();
  return (
    <ScreenHeader
      title="VS 차량 비교"
      isBorderBottom
      rightButtonShare
      handleRightClick={() => void shareCarMatch(params)}
    />
  );
}

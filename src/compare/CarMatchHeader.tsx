import { useNavigation } from '@react-navigation/native';

import { logAction } from '@/core/analytics/logAction';
import { apiClient } from '@/core/api/http';
import { queryClient } from '@/core/api/query';
import { MOBILE_WEB_URL } from '@/core/config/environment';
import { joinTexts } from '@/core/format';
import { useRouteParams } from '@/core/navigation/useRouteParams';
import { ScreenHeader } from '@/ui/headers/ScreenHeader';
import { onShare } from '@/ui/share/share';

import {
  comparisonKeyOf,
  pairOf,
  pairPathOf,
  type ComparedIds,
  type ComparisonReply,
} from './comparisonRecord';
import type { CarCompareSide } from './types';

const nameOf = ({ basic_info: { brand, model, grade } }: CarCompareSide) => joinTexts(brand, model, grade);

/** Shares the comparison by its production address, also from the development environment. */
export async function shareCarMatch(ids: ComparedIds, isInFront: () => boolean): Promise<void> {
  const pairPath = pairPathOf(ids);
  if (!pairPath) return;
  const key = comparisonKeyOf(pairPath);
  const ask = async () => (await apiClient.get<ComparisonReply>(`/${key}`).catch(() => null))?.data;
  // A screen that is still loading, or could not load, has none. Its reader may leave before the answer.
  const pair = pairOf(queryClient.getQueryData<ComparisonReply>([key])) ?? pairOf(await ask());
  // Without the cars' names there is nothing to share.
  if (!pair || !isInFront()) return;
  logAction('vs_car_result_click', '공유하기');
  await onShare({
    contentType: 'car-match',
    url: `${MOBILE_WEB_URL.pro}/car-match/${pairPath}`,
    title: `크기부터 옵션까지 VS 차량 비교\n\n${nameOf(pair[0])}\nVS\n${nameOf(pair[1])}\n`,
  });
}

export function CarMatchHeader() {
  const navigation = useNavigation();
  const params = useRouteParams<'CarMatch'>();
  return (
    <ScreenHeader
      title="VS 차량 비교"
      isBorderBottom
      rightButtonShare
      handleRightClick={() => void shareCarMatch(params, () => navigation.isFocused())}
    />
  );
}

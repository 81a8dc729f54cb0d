import { logAction } from '@/core/analytics/logAction';
import { apiClient } from '@/core/api/http';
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
export async function shareCarMatch(ids: ComparedIds): Promise<void> {
  const pairPath = pairPathOf(ids);
  if (!pairPath) return;
  const reply = await apiClient.get<ComparisonReply>(`/${comparisonKeyOf(pairPath)}`).catch(() => null);
  const pair = pairOf(reply?.data);
  // Without the cars' names there is nothing to share.
  if (!pair) return;
  logAction('vs_car_result_click', '공유하기');
  await onShare({
    contentType: 'car-match',
    url: `${MOBILE_WEB_URL.pro}/car-match/${pairPath}`,
    title: `크기부터 옵션까지 VS 차량 비교\n\n${nameOf(pair[0])}\nVS\n${nameOf(pair[1])}\n`,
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

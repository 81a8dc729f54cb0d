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
  getComparisonKey,
  readComparedPair,
  joinComparedIds,
  type ComparedIds,
  type ComparisonReply,
} from './comparisonRecord';
import type { CarCompareSide } from './types';

const getFullName = ({ basic_info: { brand, model, grade } }: CarCompareSide) =>
  joinTexts(brand, model, grade);

async function fetchComparedPair(comparisonKey: string) {
  const response = await apiClient.get<ComparisonReply>(`/${comparisonKey}`).catch(() => null);
  return readComparedPair(response?.data);
}

/** Opens the share dialog with a link to the comparison, and with the names of both cars. */
export async function shareComparison(ids: ComparedIds, isScreenFocused: () => boolean): Promise<void> {
  const pairPath = joinComparedIds(ids);
  if (!pairPath) return;
  const comparisonKey = getComparisonKey(pairPath);
  const cachedPair = readComparedPair(queryClient.getQueryData<ComparisonReply>([comparisonKey]));
  // If the screen has not loaded the cars yet, request them.
  const pair = cachedPair ?? (await fetchComparedPair(comparisonKey));
  // The user may have left the screen during the request.
  if (!pair || !isScreenFocused()) return;
  logAction('vs_car_result_click', '공유하기');
  await onShare({
    contentType: 'car-match',
    // The link leads to the production website, even if a developer shares it from a test version of the app.
    url: `${MOBILE_WEB_URL.pro}/car-match/${pairPath}`,
    title: `크기부터 옵션까지 VS 차량 비교\n\n${getFullName(pair[0])}\nVS\n${getFullName(pair[1])}\n`,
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
      handleRightClick={() => void shareComparison(params, () => navigation.isFocused())}
    />
  );
}

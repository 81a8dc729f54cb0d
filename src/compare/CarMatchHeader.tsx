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
  getPairPath,
  type ComparedIds,
  type ComparisonReply,
} from './comparisonRecord';
import type { CarCompareSide } from './types';

const getFullName = ({ basic_info: { brand, model, grade } }: CarCompareSide) =>
  joinTexts(brand, model, grade);

/** Opens the dialog that shares the comparison. */
export async function shareCarMatch(ids: ComparedIds, isScreenFocused: () => boolean): Promise<void> {
  const pairPath = getPairPath(ids);
  if (!pairPath) return;
  const comparisonKey = getComparisonKey(pairPath);
  const fetchComparison = async () =>
    (await apiClient.get<ComparisonReply>(`/${comparisonKey}`).catch(() => null))?.data;
  // The shared text contains the names of the cars. If the screen has not loaded the cars yet, request them.
  const cachedPair = readComparedPair(queryClient.getQueryData<ComparisonReply>([comparisonKey]));
  const pair = cachedPair ?? readComparedPair(await fetchComparison());
  // The user may have left the screen during the request.
  if (!pair || !isScreenFocused()) return;
  logAction('vs_car_result_click', '공유하기');
  await onShare({
    contentType: 'car-match',
    // Also in development, the link leads to the production website.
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
      handleRightClick={() => void shareCarMatch(params, () => navigation.isFocused())}
    />
  );
}

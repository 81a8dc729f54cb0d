import { useRoute, type RouteProp } from '@react-navigation/native';

import { handleCarComparisonDataSetAction, handleCarDataSetAction } from '@/cars/selectionListSlice';
import type { VsCar } from '@/cars/types';
import { sendLogEvent } from '@/core/analytics/eventLog';
import { CAR_COMPARE_CAR_ALL, V7 } from '@/core/apiPaths';
import { COMMUNITY_TOPIC_TYPE } from '@/core/constants';
import { MOBILE_WEB_URL } from '@/core/environment';
import { apiClient, type MainApiEnvelope } from '@/core/http';
import { navigate, navigateToLogin } from '@/core/navigation';
import { COMMUNITY_DETAIL, COMMUNITY_WRITE } from '@/core/routeNames';
import { getStore } from '@/core/store';
import { ScreenHeader } from '@/ui/ScreenHeader';
import { onShare } from '@/ui/share';

type Route<Params extends object> = RouteProp<{ route: Partial<Params> }, 'route'>;

type RelatedPostParams = Omit<VsCar, 'status'> & { state: number; from: string };

const FROM = 'interest_car_community';

/** Opens the post editor for the car whose posts are shown, or the login gate. */
export function RelatedPostWriteAction(params: Partial<RelatedPostParams> = {}): void {
  const { dispatch, getState } = getStore();
  const { auth, orvik, recommend } = getState();
  if (!auth.accessToken) {
    navigateToLogin(navigate, orvik.variable.myPage?.socialLogin?.enabled, { from: FROM });
    return;
  }
  const { brand, model, grade, year, gradeId, image, price, state, rating, discountRate } = params;
  const car = { brand, model, grade, year, gradeId };
  // The car goes first, so that the editor's first drawing already has it.
  if (recommend.topicType === COMMUNITY_TOPIC_TYPE.purchasingQuestion) {
    const carOne = { ...car, image, price, status: state, rating, discountRate };
    dispatch(handleCarComparisonDataSetAction({ carOne }));
  } else dispatch(handleCarDataSetAction(car));
  navigate(COMMUNITY_WRITE, { type: recommend.topicType, from: FROM });
}

export function RelatedPostHeader() {
  const { params } = useRoute<Route<RelatedPostParams>>();
  return (
    <ScreenHeader title="관련글" rightButtonWrite handleRightClick={() => RelatedPostWriteAction(params)} />
  );
}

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
  const { params = {} } = useRoute<Route<CarMatchParams>>();
  return (
    <ScreenHeader
      title="VS 차량 비교"
      isBorderBottom
      rightButtonShare
      handleRightClick={() => void shareCarMatch(params)}
    />
  );
}

type CommentDetailParams = { isFromMyActivity: boolean; type: string | number; contentId: string | number };

export function CommentDetailHeader() {
  const { params = {} } = useRoute<Route<CommentDetailParams>>();
  const { isFromMyActivity, type, contentId } = params;
  return (
    <ScreenHeader
      title="대댓글 작성"
      isBorderBottom
      rightButtonText={isFromMyActivity ? '본문보기' : ''}
      handleRightClick={() => navigate(COMMUNITY_DETAIL, { type, contentId, from: 'comment_detail' })}
    />
  );
}

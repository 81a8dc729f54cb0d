import { handleCarComparisonDataSetAction, handleCarDataSetAction } from '@/cars/selectionListSlice';
import { COMMUNITY_TOPIC_TYPE } from '@/core/config/constants';
import { navigate, openLogin } from '@/core/navigation/navigation';
import { COMMUNITY_WRITE } from '@/core/navigation/routeNames';
import type { RelatedPostParams } from '@/core/navigation/routeParams';
import { useRouteParams } from '@/core/navigation/useRouteParams';
import { getStore } from '@/core/state/store';
import { isEmpty } from '@/core/utils';
import { ScreenHeader } from '@/ui/headers/ScreenHeader';

const FROM = 'interest_car_community';

/** Opens the post editor for the car whose posts are shown, or the login gate. */
export function RelatedPostWriteAction(params: Partial<RelatedPostParams> = {}): void {
  const { dispatch, getState } = getStore();
  const { auth, recommend } = getState();
  if (!auth.accessToken) {
    openLogin({ from: FROM });
    return;
  }
  const { brand, model, grade, year, gradeId, image, price, state, rating, discountRate } = params;
  const car = { brand, model, grade, year: year ?? undefined, gradeId };
  // The car goes first, so that the editor's first render already has it.
  if (recommend.topicType === COMMUNITY_TOPIC_TYPE.purchasingQuestion) {
    const carOne = {
      ...car,
      image: image ?? undefined,
      price: isEmpty(price) ? undefined : Number(price),
      status: state,
      rating: rating ?? undefined,
      discountRate: discountRate ?? undefined,
    };
    dispatch(handleCarComparisonDataSetAction({ carOne }));
  } else dispatch(handleCarDataSetAction(car));
  navigate(COMMUNITY_WRITE, { type: recommend.topicType, from: FROM });
}

export function RelatedPostHeader() {
  const params = useRouteParams<'RelatedPost'>();
  return (
    <ScreenHeader title="관련글" rightButtonWrite handleRightClick={() => RelatedPostWriteAction(params)} />
  );
}

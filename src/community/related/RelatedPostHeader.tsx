/*
 * Draws the header of a list of posts about one car, and starts a new post about that car. The car
 * comes from the route parameters and is handed to the editor through the store, not through
 * navigation. `topicType` in the store decides which slice receives it.
 */
import { useRoute, type RouteProp } from '@react-navigation/native';

import { handleCarComparisonDataSetAction, handleCarDataSetAction } from '@/cars/selectionListSlice';
import type { VsCar } from '@/cars/types';
import { COMMUNITY_TOPIC_TYPE } from '@/core/config/constants';
import { navigate, navigateToLogin } from '@/core/navigation/navigation';
import { COMMUNITY_WRITE } from '@/core/navigation/routeNames';
import { getStore } from '@/core/state/store';
import { ScreenHeader } from '@/ui/headers/ScreenHeader';

/**
 * `RouteProp` needs a map of route names, so this builds one with a single entry. The parameters
 * are partial because a link may leave some out.
 */
type Route<Params extends object> = RouteProp<{ route: Partial<Params> }, 'route'>;

/**
 * The route calls the car's status `state`. It becomes `status` again below.
 */
type RelatedPostParams = Omit<VsCar, 'status'> & { state: number; from: string };

const FROM = 'interest_car_community';

/** Opens the post editor for the car whose posts are shown, or the login gate. */
export function RelatedPostWriteAction(params: Partial<RelatedPostParams> = {}): void {
  // Read at the moment of the press, outside of rendering, so hooks can't be used here.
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

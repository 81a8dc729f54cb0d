import { COMMUNITY_TOPIC_TYPE } from '@/core/config/constants';
import { openLogin } from '@/core/navigation/navigation';
import { openEditor } from '@/core/navigation/openEditor';
import { COMMUNITY_WRITE } from '@/core/navigation/routeNames';
import type { RelatedPostParams } from '@/core/navigation/routeParams';
import { useRouteParams } from '@/core/navigation/useRouteParams';
import { getStore } from '@/core/state/store';
import { isEmpty } from '@/core/utils';
import { ScreenHeader } from '@/ui/headers/ScreenHeader';

const FROM = 'interest_car_community';

/** Opens the editor for a new post about the car in `params`. The post gets the topic of the selected tab. */
export function RelatedPostWriteAction(params: Partial<RelatedPostParams> = {}): void {
  const { auth, recommend } = getStore().getState();
  const isGuest = !auth.accessToken;
  if (isGuest) {
    openLogin({ from: FROM });
    return;
  }
  const { brand, model, grade, year, gradeId, image, price, state, rating, discountRate } = params;
  const car = { brand, model, grade, year: year ?? undefined, gradeId };
  const carOne = {
    ...car,
    image: image ?? undefined,
    price: isEmpty(price) ? undefined : Number(price),
    status: state,
    rating: rating ?? undefined,
    discountRate: discountRate ?? undefined,
  };
  // A purchase question compares two cars, and this car is the first one. Other posts are about this car alone.
  const isQuestion = recommend.topicType === COMMUNITY_TOPIC_TYPE.purchasingQuestion;
  const subject = isQuestion ? { carComparisonData: { carOne } } : { carData: car };
  openEditor(COMMUNITY_WRITE, { type: recommend.topicType, from: FROM, subject });
}

/** The header of the screen with posts about one car. Its button opens the editor for a new post about that car. */
export function RelatedPostHeader() {
  const params = useRouteParams<'RelatedPost'>();
  return (
    <ScreenHeader title="관련글" rightButtonWrite handleRightClick={() => RelatedPostWriteAction(params)} />
  );
}

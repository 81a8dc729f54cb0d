import type {
  fetchInterestedCarPreviewData,
  fetchRecentlyViewedCarData,
  fetchSimilarViewedCarData,
} from '@/accounts/userApi';
import type { fetchBookmarkedCarData } from '@/cars/carApi';
import type { getGuestViewedCarList, getGuestViewedCarPreviewList } from '@/search/interest/guestInterest';

import { findCar } from '../cars/catalogue';
import { listItemOf } from '../cars/listItem';
import { memberCarsOf, putFirst } from '../cars/memberCars';
import { similarTo } from '../cars/rankings';
import { bare, DONE, ok, on, refuse, type Feature, type ServiceRequest } from '../http';
import { onMember } from '../members';

const BOOKMARK_LIMIT = 5;
/** How many cars the home tab gets of a list. */
const PREVIEW_LENGTH = 3;

const noSuchCar = () => refuse(404, '차량을 찾을 수 없습니다.');

/** Ids that name no car are left out: a device may hold them from long ago. */
const listOf = (request: ServiceRequest, gradeIds: readonly unknown[]) =>
  gradeIds.flatMap((id) => findCar(id) ?? []).map((car) => listItemOf(request, car));

const guestListOf = (request: ServiceRequest) =>
  listOf(request, [...new Set(request.query.get('grades')?.split(','))]);

export const interestCars: Feature = [
  onMember('main', 'POST', 'v7/car/grade/push/:gradeId', (member, request) => {
    const id = findCar(request.params.gradeId)?.grade.id;
    const { is_push } = (request.body ?? {}) as { is_push?: unknown };
    if (!id) return noSuchCar();
    if (typeof is_push !== 'boolean') return refuse(422, '북마크 여부를 알 수 없습니다.');

    const lists = memberCarsOf(request, member);
    const changed = is_push
      ? putFirst(lists.bookmarked, id)
      : lists.bookmarked.filter((other) => other !== id);
    if (changed.length > BOOKMARK_LIMIT)
      return refuse(409, `북마크는 최대 ${BOOKMARK_LIMIT}개까지 가능합니다.`);
    lists.bookmarked = changed;
    return DONE;
  }),
  onMember('main', 'GET', 'v7.1/user/car/bookmark', (member, request) =>
    ok<typeof fetchBookmarkedCarData>(listOf(request, memberCarsOf(request, member).bookmarked)),
  ),
  onMember('main', 'GET', 'v7/user/car/view/grade', (member, request) =>
    ok<typeof fetchRecentlyViewedCarData>({ infos: listOf(request, memberCarsOf(request, member).viewed) }),
  ),
  onMember('main', 'GET', 'v7.1/user/car/interest', (member, request) => {
    const { bookmarked, viewed } = memberCarsOf(request, member);
    const [type, ids] = bookmarked.length > 0 ? ['BOOKMARK', bookmarked] : ['RECENT_VIEW', viewed];
    return bare<typeof fetchInterestedCarPreviewData>({
      interest: { type, list: listOf(request, ids.slice(0, PREVIEW_LENGTH)) },
    });
  }),
  on('main', 'GET', 'v7.1/guest/car/recent-view', (request) =>
    ok<typeof getGuestViewedCarList>(guestListOf(request)),
  ),
  on('main', 'GET', 'v7.1/guest/car/interest', (request) =>
    ok<typeof getGuestViewedCarPreviewList>(guestListOf(request).slice(0, PREVIEW_LENGTH)),
  ),
  on('main', 'GET', 'v7.1/car/:gradeId/recommend', (request) => {
    const car = findCar(request.params.gradeId);
    return car
      ? ok<typeof fetchSimilarViewedCarData>(similarTo(car).map((similar) => listItemOf(request, similar)))
      : noSuchCar();
  }),
];

/*
 * Manages a member's bookmarks and lists the cars that a member or guest may be interested in.
 * Members' ids come from `getMemberCars`, while guests send theirs in the query, so nothing is
 * stored for them here. Both kinds of id go through `toCarList`, which turns them into list items
 * in the given order. Similar cars are looked up from the car in the path.
 */
import type {
  fetchInterestedCarPreviewData,
  fetchRecentlyViewedCarData,
  fetchSimilarViewedCarData,
} from '@/accounts/userApi';
import type { fetchBookmarkedCarData } from '@/cars/carApi';
import type { getGuestViewedCarList, getGuestViewedCarPreviewList } from '@/search/interest/guestInterest';

import { findCar } from '../cars/catalogue';
import { toCarListItem } from '../cars/listItem';
import { getMemberCars, moveToFront } from '../cars/memberCars';
import { getSimilarCars } from '../cars/rankings';
import {
  answerWithBody,
  DONE,
  answerWithData,
  createRoute,
  refuse,
  type Feature,
  type ServiceRequest,
} from '../http';
import { createMemberRoute } from '../members';

/**
 * Inclusive: the fifth bookmark is accepted and the sixth is refused.
 */
const BOOKMARK_LIMIT = 5;
/** The number of cars in the previews of the home tab. */
const PREVIEW_LENGTH = 3;

const refuseUnknownCar = () => refuse(404, '차량을 찾을 수 없습니다.');

/** The cars with these ids. Unknown ids are left out, since a device can have stored them long ago. */
const toCarList = (request: ServiceRequest, gradeIds: readonly unknown[]) =>
  gradeIds.flatMap((id) => findCar(id) ?? []).map((car) => toCarListItem(request, car));

/**
 * The set keeps the first place of a repeated id: `1223,7,1001,1223` becomes 1223, 7, 1001, and
 * `toCarList` then drops 7 if no car has it. Without `grades` the list is empty.
 */
const getGuestCarList = (request: ServiceRequest) =>
  toCarList(request, [...new Set(request.query.get('grades')?.split(','))]);

export const interestCars: Feature = [
  createMemberRoute('main', 'POST', 'v7/car/grade/push/:gradeId', (member, request) => {
    // Takes the id from the catalogue instead of the path, where it is text. The strict comparison
    // that removes a bookmark would not match text with a stored number.
    const id = findCar(request.params.gradeId)?.grade.id;
    const { is_push } = (request.body ?? {}) as { is_push?: unknown };
    if (!id) return refuseUnknownCar();
    // Only real booleans pass, since the text "false" would count as true and add a bookmark.
    if (typeof is_push !== 'boolean') return refuse(422, '북마크 여부를 알 수 없습니다.');

    const memberCars = getMemberCars(request, member);
    const bookmarked = is_push
      ? moveToFront(memberCars.bookmarked, id)
      : memberCars.bookmarked.filter((other) => other !== id);
    // Checked before the new list is assigned, so a refused request leaves the member's bookmarks
    // as they were.
    if (bookmarked.length > BOOKMARK_LIMIT)
      return refuse(409, `북마크는 최대 ${BOOKMARK_LIMIT}개까지 가능합니다.`);
    memberCars.bookmarked = bookmarked;
    return DONE;
  }),
  createMemberRoute('main', 'GET', 'v7.1/user/car/bookmark', (member, request) =>
    answerWithData<typeof fetchBookmarkedCarData>(
      toCarList(request, getMemberCars(request, member).bookmarked),
    ),
  ),
  createMemberRoute('main', 'GET', 'v7/user/car/view/grade', (member, request) =>
    answerWithData<typeof fetchRecentlyViewedCarData>({
      infos: toCarList(request, getMemberCars(request, member).viewed),
    }),
  ),
  createMemberRoute('main', 'GET', 'v7.1/user/car/interest', (member, request) => {
    const { bookmarked, viewed } = getMemberCars(request, member);
    // If both lists are empty, the answer is `RECENT_VIEW` with no cars.
    const [type, ids] = bookmarked.length > 0 ? ['BOOKMARK', bookmarked] : ['RECENT_VIEW', viewed];
    // `interest` stands at the top level of the body here, not under `data` as in the other lists.
    // The ids are cut to three before the lookup, whereas the guest preview cuts after it, so
    // there an unknown id does not cost a place.
    return answerWithBody<typeof fetchInterestedCarPreviewData>({
      interest: { type, list: toCarList(request, ids.slice(0, PREVIEW_LENGTH)) },
    });
  }),
  createRoute('main', 'GET', 'v7.1/guest/car/recent-view', (request) =>
    answerWithData<typeof getGuestViewedCarList>(getGuestCarList(request)),
  ),
  createRoute('main', 'GET', 'v7.1/guest/car/interest', (request) =>
    answerWithData<typeof getGuestViewedCarPreviewList>(getGuestCarList(request).slice(0, PREVIEW_LENGTH)),
  ),
  createRoute('main', 'GET', 'v7.1/car/:gradeId/recommend', (request) => {
    const car = findCar(request.params.gradeId);
    return car
      ? answerWithData<typeof fetchSimilarViewedCarData>(
          getSimilarCars(car).map((similar) => toCarListItem(request, similar)),
        )
      : refuseUnknownCar();
  }),
];

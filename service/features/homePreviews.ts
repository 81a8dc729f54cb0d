/*
 * Builds three short previews: newly released cars, owner reviews and hot posts. The releases are
 * picked once, when the module loads, and each request turns them into list items with its own
 * picture addresses and dates. The posts are filtered anew for each request.
 */
import type {
  fetchHotPostPreviewList,
  fetchOwnerReviewPreview,
  fetchRecentlyRelease,
} from '@/home/recommendApi';
import type { HotPostPreviewItem, ReleasedCarItem } from '@/home/types';

import { cars, type ModelYear } from '../cars/catalogue';
import { getPriceRange } from '../cars/money';
import { getReadablePosts, TOPIC } from '../community/posts';
import modelData from '../data/models.json';
import { answerWithData, createRoute, type Feature, type ServiceRequest } from '../http';
import { carPhotoUrls, thumbnailUrl } from '../pictures/urls';

const RELEASE_COUNT = 6;
const REVIEW_COUNT = 2;
const HOT_COUNT = 7;

/** The sale states of cars that nobody can buy any more. */
const STATES_WITHOUT_SALE = [5, 6, 11];

/**
 * Compares objects, not ids: `year` has to be the very object that the catalogue's cars point to,
 * as a copy would match none.
 */
const getOfferedCars = (year: ModelYear) =>
  cars.filter(({ modelYear, grade }) => modelYear === year && !STATES_WITHOUT_SALE.includes(grade.state));

/**
 * Years without an offered car are dropped here, and `toReleasedCar` relies on that when it reads
 * the first offered car. The dates are compared as text, newest first. `filter` has already made a
 * new array, so sorting leaves `modelData` in its own order.
 */
const latestReleases = modelData.modelYears
  .filter((year) => year.releasedOn <= modelData.asOf && getOfferedCars(year).length > 0)
  .sort((one, other) => other.releasedOn.localeCompare(one.releasedOn))
  .slice(0, RELEASE_COUNT);

function toReleasedCar(request: ServiceRequest, year: ModelYear, position: number): ReleasedCarItem {
  const offered = getOfferedCars(year);
  const { brand, model } = offered[0]!;
  const photos = carPhotoUrls(request, year.id);
  // The data describes the market on one day, `asOf`. Each car keeps the age that it had on that day, so that the newest
  // cars always look new.
  const age = Date.parse(modelData.asOf) - Date.parse(year.releasedOn);
  // A car released ten days before `asOf` gets a `created` ten days before now, whatever today's
  // date is.
  return {
    id_carbrand: brand.id,
    id_carmodel_year: year.id,
    brand: brand.name,
    model: model.name,
    year: year.year,
    // Neighbours in the list show different scenes.
    image_url: thumbnailUrl(photos[position % photos.length]!, 480),
    ...getPriceRange(offered),
    created: new Date(Date.now() - age).toISOString(),
  };
}

/**
 * Reviews without pictures are dropped first, so that the remainder is not taken by zero. The
 * position varies the picture: the second review shows its second one, or its first if it has no
 * other (1 % 1 = 0).
 */
const getOwnerReviews = (request: ServiceRequest) =>
  getReadablePosts(request)
    .filter(({ type, imageUrls }) => type === TOPIC.ownerReview && imageUrls.length > 0)
    .slice(0, REVIEW_COUNT)
    .map(({ id, type, title, imageUrls, replyCount }, position) => ({
      id_review: id,
      type,
      title,
      image_url: thumbnailUrl(imageUrls[position % imageUrls.length]!, 640),
      reply_cnt: replyCount,
    }));

/**
 * The limit comes after the filter, so other posts do not use up the seven places.
 */
const getHotPosts = (request: ServiceRequest): HotPostPreviewItem[] =>
  getReadablePosts(request)
    .filter(({ hot }) => hot)
    .slice(0, HOT_COUNT)
    .map(({ id, type, typeName, title, imageUrls, replyCount, created }) => ({
      type,
      type_name: typeName,
      id_contents: id,
      title,
      image: imageUrls,
      reply_cnt: replyCount,
      created,
    }));

export const homePreviews: Feature = [
  createRoute('main', 'GET', 'v7.1/car/new-release', (request) =>
    answerWithData<typeof fetchRecentlyRelease>(
      latestReleases.map((year, position) => toReleasedCar(request, year, position)),
    ),
  ),
  createRoute('main', 'GET', 'v7.1/community/home/review', (request) =>
    answerWithData<typeof fetchOwnerReviewPreview>(getOwnerReviews(request)),
  ),
  createRoute('main', 'GET', 'v7.1/community/home/hot', (request) =>
    answerWithData<typeof fetchHotPostPreviewList>(getHotPosts(request)),
  ),
];

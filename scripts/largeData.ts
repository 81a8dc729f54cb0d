import type { ElectricVehicleItemInterface } from '@/search/brandPrice/types';

import { communityOf, CAFE_KIND, CAFE_STATE } from '../service/community/store';
import { brandPrices } from '../service/features/brandPrices';
import { answerWithBody, type Route } from '../service/http';
import type { Memory } from '../service/memory';

// Gives the stand-in service lists that are as long as those of the real service, to measure how the app copes.

/** Returns the numbers from 0 up to, but without, `length`. */
const range = (length: number) => Array.from({ length }, (_, index) => index);

type ServiceWithMemory = { memory: Memory };

/**
 * Replaces the comments of a post with `rows` new ones. The first `roots` of them are comments on the post, and all
 * others are replies to these. All of them are on the first page, whose length only counts the comments on the post.
 */
export function replaceCommentsWithMany(
  service: ServiceWithMemory,
  postId: number,
  rows: number,
  roots = 50,
): void {
  const community = communityOf(service);
  const commonFields = { postId, likeCount: 0, likedBy: [], reportedBy: [], createdAt: Date.now() };
  const firstId = community.lastId + 1;
  community.lastId += rows;
  community.comments = community.comments.filter((comment) => comment.postId !== postId);
  community.comments.push(
    ...range(rows).map((index) => ({
      ...commonFields,
      id: firstId + index,
      memberId: 2 + (index % 40),
      parentId: index < roots ? null : firstId + (index % roots),
      text: `${index + 1}번째 댓글입니다. 저도 이 차를 보고 있는데 어떤지 궁금하네요.`,
    })),
  );
}

/** Adds cafes to the service. Lists sort them before all others, since they have the most members. */
export function addManyCafes(service: ServiceWithMemory, rows: number): void {
  communityOf(service).cafes.push(
    ...range(rows).map((index) => ({
      id: 200_000 + index,
      title: `${index + 1}번째 카페`,
      description: '같이 타고 같이 고쳐요',
      kind: CAFE_KIND.cafe,
      state: CAFE_STATE.open,
      ownerId: 2 + (index % 40),
      memberCount: 1_000_000 - index,
    })),
  );
}

/**
 * Returns a route for the stand-in service, which replaces the price list of electric cars with a long one. The list
 * repeats the sample data until it has at least `minimumGrades` grades (variants of a car model).
 */
export function createLongElectricPriceList(minimumGrades: number): Route {
  const path = 'v7/brand/electric/price-list';
  const sampleRoute = brandPrices.find((route) => route.path === path)!;
  return {
    ...sampleRoute,
    handle: async (request) => {
      const { body } = await sampleRoute.handle(request);
      const brands = body as unknown as ElectricVehicleItemInterface[];
      const sampleCount = brands.reduce((sum, brand) => sum + brand.grade_count, 0);
      const copies = Math.ceil(minimumGrades / sampleCount);
      const longerBrands = brands.map((brand) => ({
        ...brand,
        groups: range(copies).flatMap((copy) => copyGroups(brand.groups, copy)),
      }));
      return answerWithBody(longerBrands as never);
    },
  };
}

/** Copies groups of grades. Each grade gets an ID of its own, which depends on the number of the copy. */
const copyGroups = (groups: ElectricVehicleItemInterface['groups'], copyNumber: number) =>
  groups.map((group) => ({
    ...group,
    grades: group.grades.map((grade) => ({
      ...grade,
      id_cargrade: copyNumber * 100_000 + grade.id_cargrade,
    })),
  }));

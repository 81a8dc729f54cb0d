import type { ElectricVehicleItemInterface } from '@/search/brandPrice/types';

import { communityOf, KIND, STATE } from '../service/community/store';
import { brandPrices } from '../service/features/brandPrices';
import { bare, type Route } from '../service/http';
import type { Memory } from '../service/memory';

// Lists as long as those of the real service, made from the sample data.

const count = (length: number) => Array.from({ length }, (_, index) => index);

type Filled = { memory: Memory };

/** One page of comments, all that a post shows at once, whose replies bring it to so many rows. */
export function fillComments(service: Filled, postId: number, rows: number, roots = 50): void {
  const community = communityOf(service);
  const written = { postId, likeCount: 0, likedBy: [], reportedBy: [], createdAt: Date.now() };
  const firstId = community.lastId + 1;
  community.lastId += rows;
  community.comments = community.comments.filter((comment) => comment.postId !== postId);
  community.comments.push(
    ...count(rows).map((index) => ({
      ...written,
      id: firstId + index,
      memberId: 2 + (index % 40),
      parentId: index < roots ? null : firstId + (index % roots),
      text: `${index + 1}번째 댓글입니다. 저도 이 차를 보고 있는데 어떤지 궁금하네요.`,
    })),
  );
}

export function fillCafes(service: Filled, rows: number): void {
  communityOf(service).cafes.push(
    ...count(rows).map((index) => ({
      id: 200_000 + index,
      title: `${index + 1}번째 카페`,
      description: '같이 타고 같이 고쳐요',
      kind: KIND.cafe,
      state: STATE.open,
      ownerId: 2 + (index % 40),
      memberCount: 1_000_000 - index,
    })),
  );
}

/** The price list of electric cars with at least so many grades. */
export function electricPrices(grades: number): Route {
  const path = 'v7/brand/electric/price-list';
  const { handle, ...route } = brandPrices.find((one) => one.path === path)!;
  return {
    ...route,
    handle: async (request) => {
      const brands = (await handle(request)).body as unknown as ElectricVehicleItemInterface[];
      const known = brands.reduce((sum, brand) => sum + brand.grade_count, 0);
      return bare(
        brands.map((brand) => ({
          ...brand,
          groups: count(Math.ceil(grades / known)).flatMap((round) =>
            brand.groups.map((group) => ({
              ...group,
              grades: group.grades.map((grade) => ({
                ...grade,
                id_cargrade: round * 100_000 + grade.id_cargrade,
              })),
            })),
          ),
        })) as never,
      );
    },
  };
}

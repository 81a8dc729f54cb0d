import type { CommunityPageInfo } from '@/posts/types';

import type { ServiceRequest } from './http';

/** The page that the query asks for, counted from 1, with as many rows as it wants or the usual number. */
export function selectPage<Row>({ query }: ServiceRequest, rows: readonly Row[], usualLength: number) {
  const length = Number(query.get('page_per_count')) || usualLength;
  const current = Math.max(1, Math.trunc(Number(query.get('page'))) || 1);
  const page: CommunityPageInfo = {
    current,
    total: Math.ceil(rows.length / length),
    contents_total: rows.length,
  };
  return { rows: rows.slice((current - 1) * length, current * length), page };
}

/** For a list with `page` beside its items: `ok<typeof searchCafes>(...paged(request, cafes, 20, cafeItemOf))`. */
export function paged<Row, Item>(
  request: ServiceRequest,
  all: readonly Row[],
  length: number,
  itemOf: (request: ServiceRequest, row: Row) => Item,
) {
  const { rows, page } = selectPage(request, all, length);
  return [rows.map((row) => itemOf(request, row)), { page }] as const;
}

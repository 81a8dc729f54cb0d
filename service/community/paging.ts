import type { CommunityPageInfo } from '@/posts/types';

import { ok, type ServiceRequest } from '../http';

/** The page that the query asks for, counted from 1. */
export function pageOf<Row>({ query }: ServiceRequest, rows: readonly Row[], length: number) {
  const current = Math.max(1, Math.trunc(Number(query.get('page'))) || 1);
  const page: CommunityPageInfo = {
    current,
    total: Math.ceil(rows.length / length),
    contents_total: rows.length,
  };
  return { rows: rows.slice((current - 1) * length, current * length), page };
}

/** The reply of a paged list: the items of the page that was asked for, and `page` beside them. */
export function okPaged<Row>(
  request: ServiceRequest,
  all: readonly Row[],
  length: number,
  itemOf: (request: ServiceRequest, row: Row) => unknown,
) {
  const { rows, page } = pageOf(request, all, length);
  return ok(
    rows.map((row) => itemOf(request, row)),
    { page },
  );
}

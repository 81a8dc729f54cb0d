import type { CommunityPageInfo } from '@/posts/types';

import type { ServiceRequest } from './http';

/** The rows of the page that the query asks for, and the page's number. The first page has the number 1. */
export function selectPage<Row>({ query }: ServiceRequest, rows: readonly Row[], defaultLength: number) {
  const length = Number(query.get('page_per_count')) || defaultLength;
  const current = Math.max(1, Math.trunc(Number(query.get('page'))) || 1);
  const page: CommunityPageInfo = {
    current,
    total: Math.ceil(rows.length / length),
    contents_total: rows.length,
  };
  return { rows: rows.slice((current - 1) * length, current * length), page };
}

/**
 * Selects the page of a list that the query asks for. Returns both arguments of `answerWithData`: the items of the page,
 * and the field `page` with its number, which is sent beside them:
 * `answerWithData<typeof searchForum>(...selectPageItems(request, cafes, 20, toCafeListItem))`.
 */
export function selectPageItems<Row, Item>(
  request: ServiceRequest,
  all: readonly Row[],
  length: number,
  toItem: (request: ServiceRequest, row: Row) => Item,
) {
  const { rows, page } = selectPage(request, all, length);
  return [rows.map((row) => toItem(request, row)), { page }] as const;
}

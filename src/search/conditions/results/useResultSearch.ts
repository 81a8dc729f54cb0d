import { useEffect, useEffectEvent, useState } from 'react';

import { sendLogEvent } from '@/core/analytics/eventLog';
import { CAR_STATUS_TYPE } from '@/core/config/constants';
import { SEARCH_ORDER_TYPE_NAME } from '@/core/navigation/routeParams';
import { getMatchedObjKeyStrValue } from '@/core/utils';

import { getSearchKey } from '../conditionSearchApi';
import type { ListingQuery } from '../types';

const ON_SALE = [CAR_STATUS_TYPE.sale, CAR_STATUS_TYPE.needingToWait, CAR_STATUS_TYPE.smallQuantity].join(
  ',',
);

/** What the user sets on a result screen, beside the filter. */
export type ListingSettings = { isOnSale: boolean; orderLabel: string; pageNum?: number };

export const DEFAULT_LISTING_SETTINGS: ListingSettings = {
  isOnSale: false,
  orderLabel: SEARCH_ORDER_TYPE_NAME.discount,
};

/** Lets a component adjust its own state in the render in which a value has changed. */
export function useOnChange<Value>(value: Value, adjust: (before: Value) => void): void {
  const [seen, setSeen] = useState(value);
  if (seen === value) return;
  setSeen(value);
  adjust(seen);
}

type Options<Query> = {
  /** A new one is searched from its first page. */
  query: Query;
  search: (query: Query & ListingQuery) => void;
  initial?: ListingSettings;
  isActive?: boolean;
};

/**
 * Searches once for each new query and each `update`, which starts over at page 1 unless it names a page.
 *
 * A closed tag also makes the filter beneath count again, and only the last request's reply is kept. So the
 * search goes out in an effect, never in the handler: effects run in the order of the stack's screens.
 */
export function useResultSearch<Query>({
  query,
  search,
  initial = DEFAULT_LISTING_SETTINGS,
  isActive = true,
}: Options<Query>) {
  const [listing, setListing] = useState(initial);
  const update = (change: Partial<ListingSettings> = {}) =>
    setListing((before) => ({ ...before, pageNum: undefined, ...change }));
  useOnChange(query, () => update());

  const asked = {
    ...query,
    pageNum: listing.pageNum,
    order: getMatchedObjKeyStrValue(SEARCH_ORDER_TYPE_NAME, listing.orderLabel),
    status: listing.isOnSale ? ON_SALE : undefined,
  };
  const send = useEffectEvent(() => search(asked));
  useEffect(() => {
    if (isActive) send();
  }, [query, listing, isActive]);

  useEffect(() => sendLogEvent({ braze: 'view_condition_result' }), []);

  return { listing, update, asked: getSearchKey(asked) };
}

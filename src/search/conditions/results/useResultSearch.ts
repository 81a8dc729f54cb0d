import { useEffect, useEffectEvent, useState } from 'react';

import { sendLogEvent } from '@/core/analytics/eventLog';
import { CAR_STATUS_TYPE } from '@/core/config/constants';
import { SEARCH_ORDER_TYPE_NAME } from '@/core/navigation/routeParams';
import { getMatchedObjKeyStrValue } from '@/core/utils';

import { getSearchKey } from '../conditionSearchApi';
import type { ListingQuery } from '../types';

/** The numbers of the sale states in which a car can be bought. */
const ON_SALE_STATES = [
  CAR_STATUS_TYPE.sale,
  CAR_STATUS_TYPE.needingToWait,
  CAR_STATUS_TYPE.smallQuantity,
].join(',');

/** What the user can set on a result screen. The conditions of the filter are not part of these settings. */
export type ListingSettings = { isOnSale: boolean; orderLabel: string; pageNum?: number };

export const DEFAULT_LISTING_SETTINGS: ListingSettings = {
  isOnSale: false,
  orderLabel: SEARCH_ORDER_TYPE_NAME.discount,
};

/**
 * Calls `onChange` while the component renders, if the value differs from that of the last render. The component can
 * adjust its own state there. React then renders it again at once, so the outdated state is never visible.
 */
export function useOnChangeDuringRender(value: unknown, onChange: () => void): void {
  const [previousValue, setPreviousValue] = useState(value);
  if (previousValue === value) return;
  setPreviousValue(value);
  onChange();
}

type Options<Query> = {
  /** The conditions. For each new object, the results start again at page 1. */
  query: Query;
  search: (query: Query & ListingQuery) => void;
  initialSettings?: ListingSettings;
  /** While this is false, nothing is searched. */
  isActive?: boolean;
};

/**
 * Sends the searches of a result screen: one for each new query, and one for each call of `updateSettings`, even if the
 * call changes nothing. `updateSettings` returns to page 1, unless the caller sets another page.
 *
 * The search is sent in an effect, and not directly when the user removes a condition. The filter screen below the
 * result screen also searches then, and the store only keeps the response to the last search. React runs the effects of
 * the lower screen first, so the last search is the one of the result screen.
 */
export function useResultSearch<Query>({
  query,
  search,
  initialSettings = DEFAULT_LISTING_SETTINGS,
  isActive = true,
}: Options<Query>) {
  const [settings, setSettings] = useState(initialSettings);
  const updateSettings = (changes: Partial<ListingSettings> = {}) =>
    setSettings((previous) => ({ ...previous, pageNum: undefined, ...changes }));
  useOnChangeDuringRender(query, () => updateSettings());

  const fullQuery = {
    ...query,
    pageNum: settings.pageNum,
    order: getMatchedObjKeyStrValue(SEARCH_ORDER_TYPE_NAME, settings.orderLabel),
    status: settings.isOnSale ? ON_SALE_STATES : undefined,
  };
  const sendSearch = useEffectEvent(() => search(fullQuery));
  useEffect(() => {
    if (isActive) sendSearch();
  }, [query, settings, isActive]);

  useEffect(() => sendLogEvent({ braze: 'view_condition_result' }), []);

  return { settings, updateSettings, searchKey: getSearchKey(fullQuery) };
}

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
 * Calls `onChange` if the value has changed since the last render. Unlike an effect, `onChange` runs before anything is
 * shown. So if it updates a state, the user never sees the old state.
 */
export function useOnChangeDuringRender(value: unknown, onChange: () => void): void {
  const [previousValue, setPreviousValue] = useState(value);
  if (previousValue === value) return;
  setPreviousValue(value);
  onChange();
}

type Options<Query> = {
  /** The conditions. Each new object starts a search, and leads back to page 1. */
  query: Query;
  search: (query: Query & ListingQuery) => void;
  initialSettings?: ListingSettings;
  /** While this is false, nothing is searched. */
  isActive?: boolean;
};

/** Sends the searches of a result screen, and manages its settings. */
export function useResultSearch<Query>({
  query,
  search,
  initialSettings = DEFAULT_LISTING_SETTINGS,
  isActive = true,
}: Options<Query>) {
  const [settings, setSettings] = useState(initialSettings);
  /** Changes some of the settings, and searches again. Without a `pageNum`, the results begin at page 1. */
  const updateSettings = (changes: Partial<ListingSettings> = {}) =>
    setSettings((previous) => ({ ...previous, pageNum: undefined, ...changes }));
  useOnChangeDuringRender(query, () => updateSettings());

  const fullQuery = {
    ...query,
    pageNum: settings.pageNum,
    order: getMatchedObjKeyStrValue(SEARCH_ORDER_TYPE_NAME, settings.orderLabel),
    status: settings.isOnSale ? ON_SALE_STATES : undefined,
  };
  // If the user removes a condition, the filter screen below this one searches, too. The store keeps only the results
  // of the last search. This is the search here, because React runs the effects of the filter screen first.
  const sendSearch = useEffectEvent(() => search(fullQuery));
  useEffect(() => {
    if (isActive) sendSearch();
    // `updateSettings` always creates a new `settings` object. So it starts a search even if no setting has changed.
  }, [query, settings, isActive]);

  useEffect(() => sendLogEvent({ braze: 'view_condition_result' }), []);

  return { settings, updateSettings, searchKey: getSearchKey(fullQuery) };
}

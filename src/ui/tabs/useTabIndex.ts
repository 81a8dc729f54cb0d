import { useState } from 'react';

/**
 * Returns the index of the selected tab and its setter. A route can request a tab by a parameter, also while the screen
 * is open already: whenever `requestedTab` changes, that tab is selected, or the first tab if there
 * is no such one.
 */
export function useTabIndex(requestedTab: number | string | undefined, tabCount: number) {
  const requestedIndex = Number(requestedTab);
  const isExistingTab = Number.isInteger(requestedIndex) && requestedIndex >= 0 && requestedIndex < tabCount;
  const indexToSelect = isExistingTab ? requestedIndex : 0;
  const [index, setIndex] = useState(indexToSelect);
  const [handledRequest, setHandledRequest] = useState(requestedTab);
  if (!Object.is(requestedTab, handledRequest)) {
    setHandledRequest(requestedTab);
    if (requestedTab !== undefined) setIndex(indexToSelect);
  }
  return [index, setIndex] as const;
}

import { useState } from 'react';

/**
 * Like `useState` for the index of the selected tab. A route parameter can request a tab, also while the screen is open
 * already: pass the parameter as `requestedTab`. Whenever it changes, the requested tab is selected, or the first tab
 * if there is no such tab.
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

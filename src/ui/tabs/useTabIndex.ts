import { useState } from 'react';

/**
 * Like `useState` for the index of the selected tab. Each new `requestedTab` also selects a tab, so that a link can
 * select one even if the screen is open already.
 */
export function useTabIndex(requestedTab: number | string | undefined, tabCount: number) {
  const requestedIndex = Number(requestedTab);
  const isExistingTab = Number.isInteger(requestedIndex) && requestedIndex >= 0 && requestedIndex < tabCount;
  const indexToSelect = isExistingTab ? requestedIndex : 0;
  const [index, setIndex] = useState(indexToSelect);
  const [handledRequest, setHandledRequest] = useState(requestedTab);
  const isNewRequest = !Object.is(requestedTab, handledRequest);
  if (isNewRequest) {
    setHandledRequest(requestedTab);
    if (requestedTab !== undefined) setIndex(indexToSelect);
  }
  return [index, setIndex] as const;
}

import { useState } from 'react';

/**
 * The current tab of a screen whose route may ask for one. It follows each change of `asked`; an index that no tab
 * has stands for the first.
 */
export function useTabIndex(asked: number | string | undefined, tabCount: number) {
  const number = Number(asked);
  const wanted = Number.isInteger(number) && number >= 0 && number < tabCount ? number : 0;
  const [index, setIndex] = useState(wanted);
  const [followed, setFollowed] = useState(asked);
  if (!Object.is(asked, followed)) {
    setFollowed(asked);
    if (asked !== undefined) setIndex(wanted);
  }
  return [index, setIndex] as const;
}

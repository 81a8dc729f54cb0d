import { useState } from 'react';

/**
 * The current tab of a screen whose route may ask for one. It begins at the first and follows each change
 * of `asked`; an index that no tab has stands for the first.
 */
export function useTabIndex(asked: number | string | undefined, tabCount: number) {
  const [index, setIndex] = useState(0);
  const [followed, setFollowed] = useState<typeof asked>();
  if (!Object.is(asked, followed)) {
    setFollowed(asked);
    const number = Number(asked);
    if (asked !== undefined)
      setIndex(Number.isInteger(number) && number >= 0 && number < tabCount ? number : 0);
  }
  return [index, setIndex] as const;
}

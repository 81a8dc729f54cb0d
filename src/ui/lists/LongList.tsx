import { startTransition, useEffect, useState, type ReactElement, type ReactNode } from 'react';

/** More than the highest phone shows. */
const FIRST_ROWS = 8;
/** Few enough that a tap never waits for them. */
const NEXT_ROWS = 16;

type Props = {
  /** Each with a key. */
  rows?: readonly ReactElement[];
  /** What ends the list comes with its last row, so that nobody sees it run away. */
  children?: ReactNode;
};

/**
 * The rows of a long list in a page that scrolls. Those that fill the screen stand there first, and the rest follows
 * a few at a time whenever nothing else is to be done. With another `key` a list begins anew with its first rows.
 */
export function LongList({ rows = [], children }: Props) {
  const [count, setCount] = useState(FIRST_ROWS);
  const hasMore = count < rows.length;

  useEffect(() => {
    if (hasMore) startTransition(() => setCount(count + NEXT_ROWS));
  }, [hasMore, count]);

  return (
    <>
      {rows.slice(0, count)}
      {!hasMore && children}
    </>
  );
}

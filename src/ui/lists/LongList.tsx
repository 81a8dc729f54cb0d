import { startTransition, useEffect, useRef, type ReactElement, type ReactNode } from 'react';
import { View, type ViewInstance } from 'react-native';

import { isWeb } from '@/core/config/platformFlags';
import { useRetainedState } from '@/core/state/retainedState';
import { onceNearViewport } from '@/platform/nearViewport';

/** More than the highest phone shows. */
const FIRST_ROWS = 8;
/** Few enough that a tap never waits for them. */
const NEXT_ROWS = 16;
/** In a browser every further row slows the whole page, so those after these come only when the reader is near. */
const UNASKED_ROWS = isWeb ? 104 : Infinity;
/** Roughly, until a row is there. */
const ROW_HEIGHT = 100;
/** In heights of the window: rows have to be there before a quick swipe is. */
const REACH = 2;

type Rows = readonly ReactElement[];
type Props = {
  /** Each with a key. */
  rows?: Rows;
  /** What ends the list comes with its last row, so that nobody sees it run away. */
  children?: ReactNode;
};

/**
 * The rows of a long list in a page that scrolls. Those that fill the screen stand there first, and the rest follows
 * a few at a time whenever nothing else is to be done. With another `key` a list begins anew with its first rows.
 */
export function LongList({ rows = [], children }: Props) {
  const [count, setCount] = useRetainedState(`rows from ${rows[0]?.key}`, FIRST_ROWS);
  const hasMore = count < Math.min(rows.length, UNASKED_ROWS);

  useEffect(() => {
    if (hasMore) startTransition(() => setCount(count + NEXT_ROWS));
  }, [hasMore, count, setCount]);

  return (
    <>
      {rows.slice(0, Math.min(count, UNASKED_ROWS))}
      {!hasMore &&
        inBlocks(rows.slice(UNASKED_ROWS)).map((block, index) => <Block key={index} rows={block} />)}
      {!hasMore && children}
    </>
  );
}

const inBlocks = (rows: Rows): Rows[] =>
  Array.from({ length: Math.ceil(rows.length / NEXT_ROWS) }, (_, index) =>
    rows.slice(index * NEXT_ROWS, (index + 1) * NEXT_ROWS),
  );

/** Holds the place of its rows until the reader comes near. */
function Block({ rows }: { rows: Rows }) {
  const place = useRef<ViewInstance>(null);
  const [isHere, setIsHere] = useRetainedState(`block from ${rows[0]?.key}`, false);

  useEffect(
    () =>
      onceNearViewport(
        place.current as unknown as Element,
        () => startTransition(() => setIsHere(true)),
        REACH,
      ),
    [setIsHere],
  );

  return (
    <View ref={place} style={!isHere && { height: rows.length * ROW_HEIGHT }}>
      {isHere && rows}
    </View>
  );
}

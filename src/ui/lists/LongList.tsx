import { startTransition, useEffect, useRef, type ReactElement, type ReactNode } from 'react';
import { View, type ViewInstance } from 'react-native';

import { isWeb } from '@/core/config/platformFlags';
import { useRetainedState } from '@/core/state/retainedState';
import { onceNearViewport } from '@/platform/nearViewport';

/** How many rows are rendered first. The tallest phone shows fewer. */
const FIRST_ROWS = 8;
/** How many rows are added at a time. With more rows at once, the app would react too late to a tap. */
const NEXT_ROWS = 16;
/**
 * How many rows are rendered even if the user doesn't scroll. In a browser, every row slows the page down, so the later
 * rows wait until the user scrolls near them.
 */
const EAGER_ROWS = isWeb ? 104 : Infinity;
/** The estimated height of a row that is not rendered yet. */
const ROW_HEIGHT = 100;
/**
 * Rows are rendered when the user has scrolled to within this distance of them. The unit is the height of the window: 2
 * means two screens ahead. With a smaller distance, a quick swipe would reach rows that are still empty.
 */
const NEAR_DISTANCE = 2;

type Rows = readonly ReactElement[];
type Props = {
  /** Each row needs a `key`. */
  rows?: Rows;
  /** Rendered below the rows, such as page numbers. */
  children?: ReactNode;
};

/**
 * The rows of a long list inside a scrolling screen. They are rendered in small steps, so that the app stays quick. For
 * a list that scrolls itself, use `PagedList`.
 */
export function LongList({ rows = [], children }: Props) {
  const eagerRows = rows.slice(0, EAGER_ROWS);
  const laterBlocks = splitIntoBlocks(rows.slice(EAGER_ROWS));
  // `UnmountDeepInStack` may unmount the list and mount it again. This state then returns, and so do the same rows.
  const [renderedCount, setRenderedCount] = useRetainedState(`rows from ${rows[0]?.key}`, FIRST_ROWS);
  const areRowsMissing = renderedCount < eagerRows.length;

  useEffect(() => {
    if (areRowsMissing) startTransition(() => setRenderedCount(renderedCount + NEXT_ROWS));
  }, [areRowsMissing, renderedCount, setRenderedCount]);

  return (
    <>
      {eagerRows.slice(0, renderedCount)}
      {!areRowsMissing && laterBlocks.map((block, index) => <LazyRowBlock key={index} rows={block} />)}
      {/* The children come last, because rows that are added later would move them. */}
      {!areRowsMissing && children}
    </>
  );
}

const splitIntoBlocks = (rows: Rows): Rows[] =>
  Array.from({ length: Math.ceil(rows.length / NEXT_ROWS) }, (_, index) =>
    rows.slice(index * NEXT_ROWS, (index + 1) * NEXT_ROWS),
  );

/** Some rows that are rendered once the user has scrolled near them. Until then, an empty space replaces them. */
function LazyRowBlock({ rows }: { rows: Rows }) {
  const container = useRef<ViewInstance>(null);
  const [isRendered, setIsRendered] = useRetainedState(`block from ${rows[0]?.key}`, false);

  useEffect(
    () =>
      onceNearViewport(
        container.current as unknown as Element,
        () => startTransition(() => setIsRendered(true)),
        NEAR_DISTANCE,
      ),
    [setIsRendered],
  );

  return (
    <View ref={container} style={!isRendered && { height: rows.length * ROW_HEIGHT }}>
      {isRendered && rows}
    </View>
  );
}

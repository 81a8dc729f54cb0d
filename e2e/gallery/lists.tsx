/*
 * Shows the paged list with made-up posts and simulated requests. Pulling to refresh raises a
 * counter in the header, and reaching the end adds a page. Both go through `request`, which marks
 * the list as busy, waits, applies the change and clears the mark.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { Colors } from '@/core/theme';
import { PagedList } from '@/ui/lists/PagedList';
import { Typography } from '@/ui/text/Typography';

import type { Exhibit } from './exhibit';

/**
 * The list grows from 30 to 60 and then 90 rows. With three pages, `hasMore` is false.
 */
const PAGE_SIZE = 30;
/**
 * In milliseconds: long enough to see the loading sign.
 */
const ANSWER_TIME = 600;

function ListWithThreePages() {
  const [pages, setPages] = useState(1);
  const [refreshes, setRefreshes] = useState(0);
  // One value for both kinds of request, so the list never shows the signs for refreshing and for
  // loading more at the same time.
  const [busyWith, setBusyWith] = useState<'refresh' | 'more'>();
  /** Returns a function that simulates a request: it shows the loading sign for a moment, and then calls `finish`. */
  const request = (kind: typeof busyWith, finish: () => void) => () => {
    setBusyWith(kind);
    setTimeout(() => {
      // Runs before the mark is cleared. In the other order, the list could briefly look idle with
      // its old content and ask for the same page again.
      finish();
      setBusyWith(undefined);
    }, ANSWER_TIME);
  };

  return (
    <View style={styles.frame}>
      <PagedList
        testID="list"
        data={Array.from({ length: pages * PAGE_SIZE }, (_, index) => `${index + 1}번째 글`)}
        keyExtractor={(title) => title}
        renderItem={({ item }) => <Row title={item} />}
        ListHeaderComponent={<Row title={`새로고침 ${refreshes}번`} />}
        isRefreshing={busyWith === 'refresh'}
        onRefresh={request('refresh', () => setRefreshes((count) => count + 1))}
        hasMore={pages < 3}
        isLoadingMore={busyWith === 'more'}
        onLoadMore={request('more', () => setPages((count) => count + 1))}
      />
    </View>
  );
}

const Row = ({ title }: { title: string }) => (
  <View style={styles.row}>
    <Typography.L12>{title}</Typography.L12>
  </View>
);

export const lists: Exhibit[] = [{ name: 'paged-list', render: ListWithThreePages }];

const styles = StyleSheet.create({
  frame: { height: 480 },
  row: { padding: 20, borderBottomWidth: StyleSheet.hairlineWidth, borderColor: Colors.base.grey400 },
});

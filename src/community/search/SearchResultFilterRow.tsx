/*
 * Draws the row above the found posts, with the formatted count on one side and the current filter
 * on the other. The parent owns the filter, and the only state here is whether the sheet with the
 * choices is open. The sheet works with label texts, so a chosen label is turned back into its
 * filter key before it goes to the parent.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { addComma } from '@/core/format';
import { Colors } from '@/core/theme';
import { getMatchedObjKeyStrValue } from '@/core/utils';
import type { PostSearchType } from '@/posts/postListApi';
import type { SearchMode } from '@/posts/searchMode';
import { EventButton, sendEvents } from '@/ui/buttons/EventButton';
import { hitSlop10 } from '@/ui/buttons/hitSlop';
import { Icon } from '@/ui/icons/Icon';
import { VersionPickerSheet } from '@/ui/modals/VersionPickerSheet';
import { Typography } from '@/ui/text/Typography';

import { createSearchEvent } from './searchModes';

/**
 * Used in both directions: from key to label for display, and from label to key after a choice.
 * The labels must therefore differ from each other.
 */
const LABELS: Record<PostSearchType, string> = { contents: '제목+내용', user: '사용자' };

type Props = {
  mode: SearchMode;
  /** Undefined until the first results are loaded. */
  totalCount?: number;
  filter: PostSearchType;
  /**
   * `FoundPosts` also uses the filter as the `key` of its list, so a changed filter mounts a new
   * list that starts at page 1.
   */
  onChangeFilter: (filter: PostSearchType) => void;
};

/** Shows the number of found posts. A button switches between a search in the texts and a search for authors. */
export function SearchResultFilterRow({ mode, totalCount, filter, onChangeFilter }: Props) {
  const [isSheetShown, setSheetShown] = useState(false);

  function chooseFilter(label: string): void {
    // For example, "사용자" gives `user`. The cast is not checked, so the label has to be one of the
    // values in `LABELS`.
    onChangeFilter(getMatchedObjKeyStrValue(LABELS, label) as PostSearchType);
    setSheetShown(false);
    sendEvents([createSearchEvent(mode, 'filter_click', `${label} 필터 버튼`)]);
  }

  return (
    <View style={styles.row}>
      <Typography.L12 color={Colors.base.grey800}>
        {totalCount !== undefined && `${addComma(totalCount)}건`}
      </Typography.L12>
      <EventButton
        events={[createSearchEvent(mode, 'filter_click', '제목+내용 버튼')]}
        hitSlop={hitSlop10}
        style={styles.button}
        onPress={() => setSheetShown(true)}
      >
        <Typography.L12 color={Colors.base.grey800}>{LABELS[filter]}</Typography.L12>
        <Icon name="arrow_down" size={16} color={Colors.base.grey800} />
      </EventButton>
      <VersionPickerSheet
        headerTitle="검색 기준"
        versionList={Object.values(LABELS)}
        isSelectedVersion={LABELS[filter]}
        isShow={isSheetShown}
        handleModalClose={() => setSheetShown(false)}
        handleVersionItemPress={chooseFilter}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    height: 40,
    paddingHorizontal: 20,
    backgroundColor: Colors.base.grey100,
  },
  button: { flexDirection: 'row', alignItems: 'center', gap: 2 },
});

/*
 * Reads the stored search keywords into component state once on mounting and draws them as
 * pressable rows. A press first writes the keyword back to storage, which moves it to the top, and
 * only then passes it to the parent. Clearing empties the storage and the state separately,
 * because the state doesn't follow later changes in storage.
 */
import { useEffect, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';

import { Colors } from '@/core/theme';
import type { SearchMode } from '@/posts/searchMode';
import { EventButton } from '@/ui/buttons/EventButton';
import { hitSlop10 } from '@/ui/buttons/hitSlop';
import { useKeyboardOverlap } from '@/ui/keyboard/keyboard';
import { Typography } from '@/ui/text/Typography';

import {
  clearRecentKeywordsAtLocal,
  getRecentKeywordsInLocal,
  updateRecentKeywordsAtLocal,
} from './recentKeywords';
import { createSearchEvent } from './searchModes';

type Props = { mode: SearchMode; onPressKeyword: (keyword: string) => void };

/** The list of recent keywords. It covers the screen below the search bar. */
export function RecentKeywordDropdown({ mode, onPressKeyword }: Props) {
  const [keywords, setKeywords] = useState<string[]>([]);
  // Becomes the bottom padding of the scrolled rows, so that the last ones can be scrolled clear
  // of the keyboard.
  const keyboardHeight = useKeyboardOverlap();

  // Runs once per mount, so a keyword moved to the top by a press keeps its old place here until
  // the next mount.
  useEffect(() => {
    void getRecentKeywordsInLocal().then(setKeywords);
  }, []);

  function clearKeywords(): void {
    // Not awaited: the state is emptied at once, and the panel disappears without waiting for the
    // storage.
    void clearRecentKeywordsAtLocal();
    setKeywords([]);
  }

  // Also true until the storage has answered, so no empty panel flashes up first.
  if (keywords.length === 0) return null;
  return (
    <View style={styles.panel}>
      <View style={styles.header}>
        <Typography.H14 role="heading">최근 검색어</Typography.H14>
        <EventButton
          events={[createSearchEvent(mode, 'clear_click', '검색어 비우기 버튼')]}
          hitSlop={hitSlop10}
          style={styles.clear}
          onPress={clearKeywords}
        >
          <Typography.L12 color={Colors.base.grey600}>비우기</Typography.L12>
        </EventButton>
      </View>
      <ScrollView
        keyboardShouldPersistTaps="always"
        showsVerticalScrollIndicator={false}
        contentContainerStyle={{ paddingBottom: keyboardHeight }}
      >
        {keywords.map((keyword) => (
          <EventButton
            key={keyword}
            events={[createSearchEvent(mode, 'recent_click', '최근 검색어')]}
            style={styles.row}
            onPress={() => void updateRecentKeywordsAtLocal(keyword).then(() => onPressKeyword(keyword))}
          >
            <Typography.P14 numberOfLines={1}>{keyword}</Typography.P14>
          </EventButton>
        ))}
      </ScrollView>
    </View>
  );
}

/**
 * In `panel`, `top` must come after the spread, or the 0 from `absoluteFill` would replace it.
 */
const styles = StyleSheet.create({
  panel: { ...StyleSheet.absoluteFill, top: 53, zIndex: 1, backgroundColor: Colors.base.white },
  header: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    height: 52,
    paddingHorizontal: 20,
  },
  clear: {
    paddingVertical: 4,
    paddingHorizontal: 10,
    borderRadius: 12,
    backgroundColor: Colors.base.grey100,
  },
  row: {
    justifyContent: 'center',
    height: 48,
    marginHorizontal: 20,
    borderBottomWidth: 1,
    borderBottomColor: Colors.base.grey200,
  },
});

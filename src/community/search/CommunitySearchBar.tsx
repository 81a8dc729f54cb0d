/*
 * Holds the text input of the search screen and opens the list of recent keywords while the input
 * has the focus. The parent owns the text: it comes in as `value`, and each change goes out
 * through `onChangeText`. A typed keyword goes through `searchTypedText`, a recent one straight to
 * `search`, and both end in `onSubmit`. Only the open state of the dropdown is kept here.
 */
import { useEffect, useRef, useState } from 'react';
import { StyleSheet, TextInput, View, type TextInputInstance } from 'react-native';

import { airbridgeEvent } from '@/core/analytics/eventLog';
import { Colors, makeFontStyle } from '@/core/theme';
import type { SearchMode } from '@/posts/searchMode';
import { BackButton } from '@/ui/buttons/BackButton';
import { EventButton, sendEvents } from '@/ui/buttons/EventButton';
import { hitSlop10 } from '@/ui/buttons/hitSlop';
import { useGoBack } from '@/ui/headers/useGoBack';
import { Icon } from '@/ui/icons/Icon';

import { RecentKeywordDropdown } from './RecentKeywordDropdown';
import { updateRecentKeywordsAtLocal } from './recentKeywords';
import { SEARCH_MODES, createSearchEvent } from './searchModes';

const CLEAR_EVENT = airbridgeEvent('srch_click', { action: '비우기 버튼', screen: 'comm_srch' });

type Props = {
  mode: SearchMode;
  value: string;
  onChangeText: (text: string) => void;
  onSubmit: (keyword: string) => void;
};

/** The search input. While the user enters a keyword, the recent keywords are listed below. */
export function CommunitySearchBar({ mode, value, onChangeText, onSubmit }: Props) {
  const input = useRef<TextInputInstance>(null);
  const goBack = useGoBack();
  const [isDropdownOpen, setDropdownOpen] = useState(false);
  const { placeholder } = SEARCH_MODES[mode];

  // Runs once after the first render. The focus also triggers `onFocus`, which opens the dropdown.
  useEffect(() => input.current?.focus(), []);

  // Both steps are needed. The input has no `onBlur`, so losing the focus doesn't close the
  // dropdown. And if the input kept the focus, a later tap on it wouldn't trigger `onFocus` and
  // open the dropdown again.
  function closeDropdown(): void {
    setDropdownOpen(false);
    input.current?.blur();
  }

  // `onChangeText` puts a keyword from the dropdown into the input; typed text is already there.
  // `onSubmit` gets the keyword as an argument, because the parent's new `value` only arrives with
  // the next render.
  function search(keyword: string): void {
    onChangeText(keyword);
    closeDropdown();
    onSubmit(keyword);
  }

  /** Searches for the text in the input, and adds it to the recent keywords. */
  function searchTypedText(): void {
    // An empty input does nothing: no search, no event, and the dropdown stays open.
    if (!value) return;
    // Not awaited, so the search doesn't wait for the storage.
    void updateRecentKeywordsAtLocal(value);
    search(value);
    sendEvents([createSearchEvent(mode, 'click', '키워드 검색')]);
  }

  function closeSearchScreen(): void {
    closeDropdown();
    goBack();
  }

  return (
    <>
      <View style={styles.bar}>
        <BackButton style={styles.back} onPress={closeSearchScreen}>
          <Icon name="back" />
        </BackButton>
        <View style={styles.box}>
          <TextInput
            ref={input}
            aria-label={placeholder}
            allowFontScaling={false}
            autoCapitalize="none"
            autoCorrect={false}
            enterKeyHint="search"
            placeholder={placeholder}
            placeholderTextColor={Colors.base.grey500}
            selectionColor={Colors.primary.red_kavrin}
            style={styles.input}
            value={value}
            onChangeText={onChangeText}
            onFocus={() => setDropdownOpen(true)}
            onSubmitEditing={searchTypedText}
          />
          {!!value && (
            <EventButton
              aria-label="지우기"
              events={[CLEAR_EVENT]}
              hitSlop={hitSlop10}
              style={styles.clear}
              onPress={() => onChangeText('')}
            >
              <Icon name="clear" size={20} />
            </EventButton>
          )}
        </View>
      </View>
      {isDropdownOpen && <RecentKeywordDropdown mode={mode} onPressKeyword={search} />}
    </>
  );
}

/**
 * The bar's 53 points are the 52 of the back button plus the border of 1. The box has round ends
 * because its radius of 19 is half its height of 38, so change the two together.
 */
const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    height: 53,
    paddingRight: 20,
    borderBottomWidth: 1,
    borderBottomColor: Colors.base.grey200,
    backgroundColor: Colors.base.white,
  },
  back: { width: 52, height: 52, justifyContent: 'center', paddingLeft: 16 },
  box: {
    flex: 1,
    flexDirection: 'row',
    alignItems: 'center',
    height: 38,
    borderRadius: 19,
    backgroundColor: Colors.base.grey100,
  },
  input: {
    ...makeFontStyle('medium', 13),
    flex: 1,
    minWidth: 0,
    height: 38,
    paddingVertical: 0,
    paddingHorizontal: 16,
    outlineWidth: 0,
    outlineStyle: 'solid',
  },
  clear: { marginRight: 10 },
});

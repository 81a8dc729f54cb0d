import { useEffect, useEffectEvent, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { sendLogEvent } from '@/core/analytics/eventLog';
import { useIsScreenFocused } from '@/core/navigation/useIsScreenFocused';
import { useRouteParams } from '@/core/navigation/useRouteParams';
import { Colors } from '@/core/theme';

import { ConditionSearchBanner } from './ConditionSearchBanner';
import { KeywordResultList } from './KeywordResultList';
import { KeywordSearchHeader } from './KeywordSearchHeader';
import { RecentSearchList } from './RecentSearchList';
import { readSearchHistory } from './searchHistory';
import type { AutocompleteCar } from './types';
import { useSuggestions } from './useSuggestions';

type Props = {
  /** False while the screen is mounted as a hidden tab. The keyboard must not open then. */
  isShown?: boolean;
};

/** Searches for a car by its name. The screen can be opened as a route, or as the first page of the search tab. */
export default function KeywordSearchScreen({ isShown = true }: Props) {
  const { from } = useRouteParams();
  const isFocused = useIsScreenFocused();
  const [keyword, setKeyword] = useState<string>();
  const [history, setHistory] = useState<AutocompleteCar[]>([]);
  const suggestions = useSuggestions(keyword);

  const reportView = useEffectEvent(() =>
    sendLogEvent({ braze: 'view_keyword_search' }, { braze: { from, action: '검색화면' } }),
  );
  useEffect(() => reportView(), []);

  useEffect(() => {
    if (!isFocused) return;
    void readSearchHistory().then((storedHistory) => {
      if (storedHistory) setHistory(storedHistory);
    });
  }, [isFocused]);

  return (
    <View style={styles.screen}>
      <KeywordSearchHeader keyword={keyword ?? ''} autoFocus={isShown} onChange={setKeyword} />
      {suggestions ? (
        <KeywordResultList list={suggestions} />
      ) : (
        <>
          <ConditionSearchBanner />
          {history.length > 0 && <RecentSearchList list={history} onCleared={() => setHistory([])} />}
        </>
      )}
    </View>
  );
}

const styles = StyleSheet.create({ screen: { flex: 1, backgroundColor: Colors.base.white } });

/*
 * Shows the stored cars under a heading with a button that deletes them. The list belongs to the
 * caller: this component removes the stored copy and then calls `onCleared`, and the caller must
 * empty its own state for the list to disappear.
 */
import { StyleSheet, View } from 'react-native';

import { logAction } from '@/core/analytics/logAction';
import { useRouteParams } from '@/core/navigation/useRouteParams';
import { Colors } from '@/core/theme';
import { EventButton } from '@/ui/buttons/EventButton';
import { hitSlop10 } from '@/ui/buttons/hitSlop';
import { Typography } from '@/ui/text/Typography';

import { KeywordCarList } from './KeywordCarList';
import { reportKeywordClick } from './reportKeywordClick';
import { clearSearchHistory } from './searchHistory';
import type { AutocompleteCar } from './types';

/** The search history. `onCleared` is called when the user has deleted it. */
export function RecentSearchList({ list, onCleared }: { list: AutocompleteCar[]; onCleared: () => void }) {
  const { from } = useRouteParams();

  // The order matters: `onCleared` waits for the removal, so if storage fails, the cars stay on
  // screen and no click is reported.
  async function clearHistory(): Promise<void> {
    await clearSearchHistory();
    onCleared();
    reportKeywordClick('최근 검색 비우기', from);
  }

  // Only logs. Unlike a selected suggestion, the car is not written to the history again, so the
  // order of the entries stays as it was.
  const reportSelection = ({ name }: AutocompleteCar) =>
    logAction('keywordsearch_viewed_model_click', name, { from });

  return (
    <>
      <View style={styles.heading}>
        <Typography.H16 role="heading">최근 검색 모델</Typography.H16>
        <EventButton hitSlop={hitSlop10} onPress={() => void clearHistory()}>
          <Typography.L13 color={Colors.base.grey600}>비우기</Typography.L13>
        </EventButton>
      </View>
      <KeywordCarList list={list} onSelect={reportSelection} />
    </>
  );
}

const styles = StyleSheet.create({
  heading: {
    marginTop: 24,
    marginBottom: 8,
    marginHorizontal: 20,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
  },
});

import { StyleSheet, View } from 'react-native';

import { BrandTypeSections } from '@/cars/brands/BrandTypeSections';
import { logAction } from '@/core/analytics/logAction';
import { useRouteParams } from '@/core/navigation/useRouteParams';
import { useAppSelector } from '@/core/state/store';
import { EmptyListNotice } from '@/ui/lists/EmptyListNotice';

import { useOpenBrand } from '../useOpenBrand';
import { ConditionSearchBanner } from './ConditionSearchBanner';
import { KeywordCarList } from './KeywordCarList';
import { addToSearchHistory } from './searchHistory';
import type { AutocompleteCar } from './types';

/** The suggestions for the keyword. If there are none, other ways to find a car are shown. */
export function KeywordResultList({ list }: { list: AutocompleteCar[] }) {
  const { from } = useRouteParams();
  const keyword = useAppSelector(({ keywordSearch }) => keywordSearch.keyword);

  function saveAndLogSelection(car: AutocompleteCar): void {
    void addToSearchHistory(car);
    logAction('keywordsearch_model_click', car.name, { from });
    logAction('keywordsearch_correct_input', keyword, { from });
  }

  return <KeywordCarList list={list} emptyView={<NoSuggestions />} onSelect={saveAndLogSelection} />;
}

/** Shown if no car matches the keyword: a link to the search by conditions, and all brands. */
function NoSuggestions() {
  const openBrand = useOpenBrand('keyword_search');
  return (
    <View>
      <ConditionSearchBanner />
      <View style={styles.notice}>
        <EmptyListNotice text="검색 결과가 없습니다." />
      </View>
      <BrandTypeSections onBrandButtonPress={openBrand} />
    </View>
  );
}

const styles = StyleSheet.create({ notice: { height: 160 } });

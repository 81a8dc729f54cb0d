import { memo, useEffect, useRef } from 'react';
import { StyleSheet, View, type PointerEvent, type ScrollViewInstance } from 'react-native';

import { isWeb } from '@/core/config/platformFlags';
import { Colors } from '@/core/theme';
import { setScrollToTop } from '@/core/utils';
import { clipOverflow } from '@/ui/layout/clipped';
import { SectionDivider } from '@/ui/layout/SectionDivider';
import { PageNavigator } from '@/ui/lists/PageNavigator';
import { ScrollToTopScrollView } from '@/ui/scroll/ScrollToTopScrollView';

import { MODELS_PER_PAGE } from '../conditionSearchApi';
import type { SearchResultModel, SearchResultPage } from '../types';
import { FilterTagList } from './FilterTagList';
import type { FilterTagItem } from './filterTags';
import { NoModelsMessage, SearchRetry, SearchProgressOverlay } from './resultStates';
import { SearchResultHeader } from './SearchResultHeader';
import { SearchResultModelBlock } from './SearchResultModelBlock';
import type { ListingSettings } from './useResultSearch';

type Props = {
  tags: FilterTagItem[];
  onTagRemove: (tag: FilterTagItem) => void;
  /** The last results in the store. Empty before the first response and after a failure. */
  page: Partial<SearchResultPage>;
  isFetching: boolean;
  /** Identifies the search of this screen. If `page.searchKey` differs, `page` has the results of another search. */
  searchKey: string;
  settings: ListingSettings;
  onSettingsChange: (changes?: Partial<ListingSettings>) => void;
};

const ModelList = memo(function ModelList({ models }: { models: SearchResultModel[] | undefined }) {
  return models?.map((model, index) => (
    <View key={index}>
      <SearchResultModelBlock model={model} />
      {index < models.length - 1 ? (
        <SectionDivider height={1} fillColor={Colors.base.grey250} />
      ) : (
        <SectionDivider />
      )}
    </View>
  ));
});

const cancelClick = (click: PointerEvent) => click.stopPropagation();

/** The content of both result screens: the settings, the tags, and one page of models. */
export function SearchResultView({
  tags,
  onTagRemove,
  page,
  isFetching,
  searchKey,
  settings,
  onSettingsChange,
}: Props) {
  const scrollView = useRef<ScrollViewInstance>(null);
  // During a search, `page` may still have the results of an earlier search. The user can't open these cars.
  const isOutdated = isFetching && page.searchKey !== searchKey;
  const total = page.total_count ?? undefined;
  const count = isOutdated ? undefined : total;

  // The settings can also change without a tap, for example if a link sets another order. Scroll to the top then, too.
  const { isOnSale, orderLabel, pageNum = 1 } = settings;
  useEffect(() => setScrollToTop(scrollView), [isOnSale, orderLabel, pageNum]);

  function changeSettings(changes: Partial<ListingSettings>): void {
    setScrollToTop(scrollView);
    onSettingsChange(changes);
  }

  function removeTag(tag: FilterTagItem): void {
    setScrollToTop(scrollView);
    onTagRemove(tag);
  }

  return (
    <View style={styles.screen}>
      <SearchResultHeader count={count} settings={settings} onChange={changeSettings} />
      <FilterTagList tags={tags} onRemove={removeTag} />
      <View style={styles.body}>
        {count === undefined && !isFetching && <SearchRetry onPress={() => onSettingsChange({ pageNum })} />}
        {count === 0 && <NoModelsMessage />}
        {total !== undefined && total > 0 && (
          <ScrollToTopScrollView scrollRef={scrollView}>
            <View
              collapsable={false}
              aria-hidden={isOutdated}
              // The style below only blocks touches. These props also block a connected keyboard.
              {...(isWeb ? { inert: isOutdated } : { onClickCapture: isOutdated ? cancelClick : undefined })}
              style={isOutdated && styles.outdated}
            >
              <ModelList models={page.infos} />
            </View>
            <View style={total >= MODELS_PER_PAGE && styles.pageBar}>
              {!isFetching && (
                <PageNavigator
                  totalItem={total}
                  currentPage={page.current_page ?? 1}
                  itemPerPage={MODELS_PER_PAGE}
                  movePagination={(newPage) => changeSettings({ pageNum: newPage })}
                />
              )}
            </View>
          </ScrollToTopScrollView>
        )}
        {isFetching && <SearchProgressOverlay />}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: Colors.base.white },
  body: { ...clipOverflow, flex: 1 },
  outdated: { pointerEvents: 'none' },
  // During a search, the page numbers are hidden. Their space stays free, so that the end of the list does not move.
  pageBar: { minHeight: 122 },
});

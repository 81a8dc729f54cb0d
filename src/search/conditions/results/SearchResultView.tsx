import { memo, useEffect, useRef } from 'react';
import { StyleSheet, View, type PointerEvent, type ScrollViewInstance } from 'react-native';

import { isWeb } from '@/core/config/platformFlags';
import { Colors } from '@/core/theme';
import { setScrollToTop } from '@/core/utils';
import { clipped } from '@/ui/layout/clipped';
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
  /** Empty before the first reply and after a failure. */
  page: Partial<SearchResultPage>;
  isFetching: boolean;
  /** Which cars belong here, as their page tells it. */
  asked: string;
  listing: ListingSettings;
  onListingChange: (change?: Partial<ListingSettings>) => void;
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

const stop = (click: PointerEvent) => click.stopPropagation();

/** The body of both result screens. */
export function SearchResultView({
  tags,
  onTagRemove,
  page,
  isFetching,
  asked,
  listing,
  onListingChange,
}: Props) {
  const scroller = useRef<ScrollViewInstance>(null);
  // Until the answer comes, the former cars may be those of another filter.
  const isOther = isFetching && page.searchKey !== asked;
  const total = page.total_count ?? undefined;
  const count = isOther ? undefined : total;

  // Also where the screen falls back to the first page by itself. The same list keeps its place.
  const { isOnSale, orderLabel, pageNum = 1 } = listing;
  useEffect(() => setScrollToTop(scroller), [isOnSale, orderLabel, pageNum]);

  function change(changed: Partial<ListingSettings>): void {
    setScrollToTop(scroller);
    onListingChange(changed);
  }

  function removeTag(tag: FilterTagItem): void {
    setScrollToTop(scroller);
    onTagRemove(tag);
  }

  return (
    <View style={styles.screen}>
      <SearchResultHeader count={count} listing={listing} onChange={change} />
      <FilterTagList tags={tags} onRemove={removeTag} />
      <View style={styles.body}>
        {count === undefined && !isFetching && <SearchRetry onPress={() => onListingChange({ pageNum })} />}
        {count === 0 && <NoModelsMessage />}
        {total !== undefined && total > 0 && (
          <ScrollToTopScrollView scrollRef={scroller}>
            <View
              collapsable={false}
              aria-hidden={isOther}
              // The keys of an attached keyboard reach also what is hidden.
              {...(isWeb ? { inert: isOther } : { onClickCapture: isOther ? stop : undefined })}
              style={isOther && styles.other}
            >
              <ModelList models={page.infos} />
            </View>
            <View style={total >= MODELS_PER_PAGE && styles.pageBar}>
              {!isFetching && (
                <PageNavigator
                  totalItem={total}
                  currentPage={page.current_page ?? 1}
                  itemPerPage={MODELS_PER_PAGE}
                  movePagination={(asked) => change({ pageNum: asked })}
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
  body: { ...clipped, flex: 1 },
  other: { pointerEvents: 'none' },
  // The bar's place is kept during a search, or the end of the list would jump.
  pageBar: { minHeight: 122 },
});

/*
 * Shows a summary of one model year and, while the row is open, the table of its grades below it.
 * A tap on the summary switches the open state, and each opening is logged. A row that gets
 * `onFocusSelectedItem` starts open, waits for the layout, then measures its summary and reports
 * the offset to scroll to.
 */
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { Pressable, StyleSheet, View, type ViewInstance } from 'react-native';

import { formatPriceRange } from '@/cars/priceRange';
import { logAction } from '@/core/analytics/logAction';
import { convertNumToKrw } from '@/core/format';
import { Colors } from '@/core/theme';
import { Icon } from '@/ui/icons/Icon';
import { CachedImage } from '@/ui/pictures/images';
import { Typography } from '@/ui/text/Typography';

import { GradeList } from './GradeList';
import type { UsedFiltersProps } from './GradeRow';
import { countGrades, getModelLabel } from './modelFilters';
import type { VehicleItemInterface } from './types';

/** Milliseconds until the open row has its full height. Before that, the page may be too short to scroll to the row. */
const SCROLL_DELAY = 200;

type Props = UsedFiltersProps & {
  vehicleData: VehicleItemInterface;
  /**
   * Scrolls to this row. Only set if the user has opened the page for this model year. The row then shows its grades
   * from the start.
   */
  onFocusSelectedItem?: (offset: number) => void;
};

/** A model year in the list. A tap on it shows or hides its grades. */
export function ModelRow({ vehicleData, onFocusSelectedItem, ...usedFiltersProps }: Props) {
  const { brand, id_carmodel, age, design_tag, tag1, tag2, tag3, image_url } = vehicleData;
  const { min_price, max_price, grade_count } = vehicleData;
  // Reduced to a boolean so that the scroll effect depends on whether there is a callback, not on
  // its identity. A parent that passes a new function in each render doesn't restart the timer.
  const isScrollTarget = Boolean(onFocusSelectedItem);
  // The prop only sets the initial value. After that, the user can close the row like any other.
  const [isOpen, setIsOpen] = useState(isScrollTarget);
  const summary = useRef<ViewInstance>(null);
  // For 35,009,000 and 50,000,000 won the range is "3,500~5,000", and with a single grade the
  // price is "5,000". If the lowest price is 0, the range is empty and the price stays empty too,
  // whatever the highest price is.
  const priceRange = formatPriceRange(min_price, max_price);
  // With a single grade, there is only one price, and no range.
  const price = priceRange && grade_count === 1 ? convertNumToKrw(Number(max_price)) : priceRange;
  // Each field can hold several tags separated by commas: "a,b", null and "c" become a, b and c.
  // Fields without a value are skipped, as splitting an empty text would give one blank tag.
  const hashTags = [tag1, tag2, tag3].flatMap((tags) => (tags ? tags.split(',') : []));
  const accent = isOpen ? Colors.primary.red_kavrin : Colors.base.grey600;

  // Runs after the state has changed, so it also logs a row that is open from the start, which no
  // tap would report. Closing a row logs nothing.
  useEffect(() => {
    if (!isOpen) return;
    logAction('brand_detail_click', '등급 리스트 클릭', { brand, modelId: id_carmodel });
  }, [isOpen, brand, id_carmodel]);

  // An effect event reads the latest callback without being a dependency of the effect below. The
  // offset lies one summary height above the summary: a `pageY` of 900 and a height of 120 give
  // 780. `pageY` is a position on the screen, so it matches a scroll offset only while the page is
  // still at its top.
  const reportPosition = useEffectEvent(() =>
    summary.current?.measure((_x, _y, _width, height, _pageX, pageY) =>
      onFocusSelectedItem?.(pageY - height),
    ),
  );
  // The cleanup stops the timer if the row disappears within the delay, so that a removed row
  // doesn't scroll the page.
  useEffect(() => {
    if (!isScrollTarget) return;
    const timer = setTimeout(reportPosition, SCROLL_DELAY);
    return () => clearTimeout(timer);
  }, [isScrollTarget]);

  // The grades are outside the `Pressable`, so a tap on a grade doesn't also close the row. They
  // are mounted only while the row is open, which keeps a long list of closed rows light.
  return (
    <View style={styles.row}>
      <Pressable
        ref={summary}
        role="button"
        aria-expanded={isOpen}
        style={styles.summary}
        onPress={() => setIsOpen(!isOpen)}
      >
        <View style={styles.texts}>
          <Typography.L11 color={Colors.base.grey600}>
            {age ? `${age}세대 ` : ''}
            {design_tag ? '・ 페이스리프트' : ''}
          </Typography.L11>
          <Typography.H16>{getModelLabel(vehicleData)}</Typography.H16>
          <Typography.H14 color={price ? Colors.primary.red_kavrin : Colors.base.grey400}>
            {price ? `${price}만원` : '미정'}
          </Typography.H14>
          <View style={styles.hashTagList}>
            {hashTags.map((tag, index) => (
              <View key={index} style={styles.hashTag}>
                <Typography.L10 color={Colors.base.grey600}>#{tag}</Typography.L10>
              </View>
            ))}
          </View>
        </View>
        <View style={styles.side}>
          <View style={styles.picture}>
            {Boolean(image_url) && (
              <CachedImage source={{ uri: image_url }} resizeMode="contain" style={styles.picture} />
            )}
          </View>
          <View style={[styles.gradeDetailBtn, isOpen && { borderColor: accent }]}>
            <Typography.L12 color={accent}>{countGrades(vehicleData)}개 등급</Typography.L12>
            <Icon name={isOpen ? 'arrow_up' : 'arrow_down'} size={14} color={accent} />
          </View>
        </View>
      </Pressable>
      {isOpen && (
        <GradeList
          {...usedFiltersProps}
          gradeData={vehicleData.groups}
          brandName={brand}
          isImported={vehicleData.brand_imported === 'Y'}
        />
      )}
    </View>
  );
}

/**
 * `texts` asks for 120, the gap is 12 and the picture is 100 wide, so in a summary narrower than
 * 232 the picture and button wrap below the texts. The box around the picture has the same fixed
 * size, so a row without an image keeps its layout.
 */
const styles = StyleSheet.create({
  row: { marginHorizontal: 20 },
  summary: {
    paddingVertical: 20,
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    gap: 12,
    borderBottomWidth: 1,
    borderBottomColor: Colors.base.grey250,
  },
  texts: { flexGrow: 1, flexShrink: 1, flexBasis: 120, gap: 4 },
  hashTagList: { marginTop: 4, flexDirection: 'row', flexWrap: 'wrap', gap: 4 },
  hashTag: {
    paddingHorizontal: 5,
    paddingVertical: 3,
    borderRadius: 3,
    backgroundColor: Colors.base.grey100,
  },
  side: { alignItems: 'center', gap: 4 },
  picture: { width: 100, height: 60 },
  gradeDetailBtn: {
    width: 90,
    height: 28,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 2,
    borderRadius: 14,
    borderWidth: 1,
    borderColor: Colors.base.grey350,
  },
});

/*
 * Draws the controls above the search results and reports what the user changes. The settings
 * belong to the parent: a tap only calls `onChange`, and the checkbox and label follow once new
 * `settings` arrive. The one piece of local state is whether the sheet with the sort orders is
 * open.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { airbridgeEvent } from '@/core/analytics/eventLog';
import { logAction } from '@/core/analytics/logAction';
import { addComma } from '@/core/format';
import { SEARCH_ORDER_TYPE_NAME } from '@/core/navigation/routeParams';
import { Colors } from '@/core/theme';
import { EventButton } from '@/ui/buttons/EventButton';
import { Icon } from '@/ui/icons/Icon';
import { CheckBox } from '@/ui/inputs/CheckBox';
import { useIsNarrow, wrapped } from '@/ui/layout/useIsNarrow';
import { BottomPopup } from '@/ui/modals/BottomPopup';
import { HomeIndicatorSpace } from '@/ui/modals/HomeIndicatorSpace';
import { SelectListItem, SelectSheetHeader } from '@/ui/modals/selectSheetParts';
import { Typography } from '@/ui/text/Typography';

import { RESULT_CLICK_EVENT } from '../searchEvents';
import type { ListingSettings } from './useResultSearch';

/**
 * This text is both the visible label and the action name in the analytics event, so rewording it
 * also changes what is logged.
 */
const ON_SALE_ONLY = '판매 중만 보기';

type SheetProps = { onChoose: (label: string) => void; handleClose: () => void };

/**
 * The label itself is the chosen value, not the key of `SEARCH_ORDER_TYPE_NAME`, so labels must be
 * distinct.
 */
const SearchOrderSheet = ({ onChoose, handleClose }: SheetProps) => (
  <View>
    <SelectSheetHeader title="정렬 기준" handleClose={handleClose} />
    {Object.values(SEARCH_ORDER_TYPE_NAME).map((label) => (
      <SelectListItem key={label} handleListClick={() => onChoose(label)}>
        <Typography.L14 isBold>{label}</Typography.L14>
      </SelectListItem>
    ))}
    <HomeIndicatorSpace />
  </View>
);

type Props = {
  /** The number of models found. Undefined while it is unknown. */
  count: number | undefined;
  settings: ListingSettings;
  /**
   * Receives only the field that changed, `{ isOnSale }` or `{ orderLabel }`, so the receiver has
   * to keep the other one.
   */
  onChange: (changes: Partial<ListingSettings>) => void;
};

/** The row above the results: a checkbox for cars on sale, the number of models, and the sort order. */
export function SearchResultHeader({ count, settings, onChange }: Props) {
  const { isOnSale, orderLabel } = settings;
  const [isSheetShown, setIsSheetShown] = useState(false);
  const closeSheet = () => setIsSheetShown(false);

  // Choosing the current order again is not filtered out: it is logged and passed to `onChange`
  // like any other choice.
  function chooseOrder(label: string): void {
    logAction(RESULT_CLICK_EVENT, `정렬-${label}`);
    closeSheet();
    onChange({ orderLabel: label });
  }

  // The count is compared with `undefined` because 0 is a valid result and must appear as "0대".
  // The text element around it stays mounted while the count is unknown, so the live region
  // already exists when the number arrives. `useIsNarrow` is a hook and has to run on every
  // render, so it must stay the first operand of its `&&`.
  return (
    <View style={[styles.header, useIsNarrow() && wrapped]}>
      <EventButton
        accessibilityRole="checkbox"
        aria-checked={isOnSale}
        events={[airbridgeEvent(RESULT_CLICK_EVENT, { action: ON_SALE_ONLY })]}
        style={styles.control}
        onPress={() => onChange({ isOnSale: !isOnSale })}
      >
        <CheckBox
          isChecked={isOnSale}
          text={ON_SALE_ONLY}
          textColor={isOnSale ? Colors.primary.red_kavrin : Colors.base.grey600}
        />
      </EventButton>
      <Typography.L12 aria-live="polite">
        {count !== undefined && (
          <>
            <Typography.L12 isBold>{addComma(count)}대</Typography.L12> 모델
          </>
        )}
      </Typography.L12>
      <EventButton style={[styles.control, styles.order]} onPress={() => setIsSheetShown(true)}>
        <Typography.L12 numberOfLines={1} style={styles.orderLabel}>
          {orderLabel}
        </Typography.L12>
        <Icon name="arrow_down" size={14} />
      </EventButton>
      <BottomPopup isHeightAuto isShow={isSheetShown} handleClose={closeSheet}>
        <SearchOrderSheet onChoose={chooseOrder} handleClose={closeSheet} />
      </BottomPopup>
    </View>
  );
}

/**
 * The automatic left margin pushes the sort button to the right edge. Both the button and its
 * label may shrink, so a long label is cut to one line instead of pushing the row wider.
 */
const styles = StyleSheet.create({
  header: { paddingHorizontal: 20, flexDirection: 'row', alignItems: 'center', gap: 10 },
  control: { height: 44, flexDirection: 'row', alignItems: 'center', gap: 2 },
  order: { marginLeft: 'auto', flexShrink: 1 },
  orderLabel: { flexShrink: 1 },
});

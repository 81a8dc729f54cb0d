import { StyleSheet, View } from 'react-native';

import { formatListPrice, formatPrice } from '@/cars/priceRange';
import type { RegionSelection } from '@/cars/types';
import { sendLogEvent } from '@/core/analytics/eventLog';
import { logAction } from '@/core/analytics/logAction';
import { CAR_STATUS_TYPE as STATE } from '@/core/config/constants';
import { navigate } from '@/core/navigation/navigation';
import { CAR_DETAIL } from '@/core/navigation/routeNames';
import { Colors } from '@/core/theme';
import { EventButton } from '@/ui/buttons/EventButton';
import { TagChip } from '@/ui/cards/TagChip';
import { stacked, useIsNarrow } from '@/ui/layout/useIsNarrow';
import { Typography } from '@/ui/text/Typography';

import { getListPriceGap, GradeInfoTable, GradeTitleTable } from './gradeCells';
import { getModelLabel, NEW_SORTING_ITEM_LIST, type FilterOption, type FilterOptions } from './modelFilters';
import { CAR_STATUS_TAG_THEME, getEVCarSaleStatus } from './saleTags';
import type { GradeInterface } from './types';

export type UsedFiltersProps = {
  /** The filters above the list, for analytics. Undefined until the user changes a filter. */
  usedFilters?: FilterOptions;
};

export type GradeTableProps = UsedFiltersProps & {
  brandName: string;
  isImported: boolean;
  /**
   * Set in the list of electric cars. Its rows also show the name of the model, because the list has several models.
   */
  category?: 'EV';
  /** Set in the list of electric cars. The prices include the subsidy of this region. */
  region?: RegionSelection;
};

type Props = GradeTableProps & {
  gradeItemData: GradeInterface;
  /** How many months a buyer has to wait for the car. */
  wating?: number | null;
};

/** In these sale states the service doesn't sell the car, so it offers no discount. */
const STATES_WITHOUT_DISCOUNT: readonly number[] = [STATE.soldoutBeforeDiscontinued, STATE.manufacturerSales];

const getSelectedNames = (options: readonly FilterOption[]) =>
  options.filter(({ isSelected }) => isSelected).map(({ name }) => name);

/** Returns the selected options for an analytics event, for example `{ model: "", fuel: "디젤,전기", … }`. */
const toFilterEventParams = (filters: FilterOptions) =>
  Object.fromEntries(
    NEW_SORTING_ITEM_LIST.map(({ key, analyticsKey }) => [
      analyticsKey,
      getSelectedNames(filters[key]).join(','),
    ]),
  );

export function GradeRow({
  gradeItemData: grade,
  wating,
  brandName: brand,
  isImported,
  category,
  region,
  usedFilters,
}: Props) {
  const { state, rank } = grade;
  const saleTag = CAR_STATUS_TAG_THEME[state];
  const waitingTag = state === STATE.manufacturerSales ? undefined : getEVCarSaleStatus(wating);

  /** Opens the page of this grade. Analytics also get the filters that the user has set. */
  function openCarPage(): void {
    navigate(CAR_DETAIL, {
      id: grade.id_cargrade,
      from: usedFilters ? 'brand_detail_filter' : 'brand_detail',
      ...region,
    });
    if (usedFilters) {
      sendLogEvent(
        { airbridge: 'filter_complete' },
        { airbridge: { ...toFilterEventParams(usedFilters), brand } },
      );
    }
    logAction('brand_detail_click', '실거래가', { brand, model: grade.model, carGradeId: grade.id_cargrade });
  }

  return (
    <EventButton style={[styles.row, useIsNarrow() && stacked]} onPress={openCarPage}>
      <GradeTitleTable isImported={isImported}>
        <Typography.P12>
          {category === 'EV' ? `${getModelLabel(grade)}\n${grade.grade ?? ''}` : grade.grade}
        </Typography.P12>
        <View style={styles.tags}>
          {[1, 2, 3].includes(rank) && <Tag theme="black" tagName={`인기${rank}위`} />}
          {saleTag && <Tag {...saleTag} />}
          {waitingTag && <Tag isBold theme={waitingTag.theme} tagName={waitingTag.name} />}
        </View>
      </GradeTitleTable>
      <GradeInfoTable isImported={isImported} gap={getListPriceGap(isImported)} name="출고가">
        <Typography.P12 color={Colors.base.grey600}>{formatListPrice(grade)}</Typography.P12>
      </GradeInfoTable>
      <GradeInfoTable isImported={isImported} name="할인">
        <Discount state={state} amount={grade.discount} rate={grade.discount_per} />
      </GradeInfoTable>
      {isImported && (
        <GradeInfoTable isImported name={`${brand} 금융 할인`}>
          <Discount
            state={state}
            amount={grade.discount_installment_jasa}
            rate={grade.discount_installment_jasa_per}
          />
        </GradeInfoTable>
      )}
    </EventButton>
  );
}

const Tag = (chip: Parameters<typeof TagChip>[0]) => (
  <View style={styles.tag}>
    <TagChip {...chip} />
  </View>
);

/** Shows a discount as an amount and in per cent, or "-" if there is none. */
function Discount({ state, amount, rate }: { state: number; amount: number; rate: string }) {
  const canHaveDiscount = !STATES_WITHOUT_DISCOUNT.includes(state);
  const won = Number(amount);
  return (
    <>
      <Typography.P12 isBold>{canHaveDiscount && won ? formatPrice(won) : '-'}</Typography.P12>
      {canHaveDiscount && Boolean(Number(rate)) && (
        <Typography.P11 color={Colors.primary.red_kavrin}>-{rate}%</Typography.P11>
      )}
    </>
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'flex-start',
    paddingVertical: 16,
    borderBottomWidth: 1,
    borderBottomColor: Colors.base.grey250,
  },
  tags: { alignSelf: 'stretch', flexDirection: 'row', flexWrap: 'wrap' },
  tag: { marginTop: 4 },
});

/*
 * Draws the price table of one model: a row for each grade with its name, list price and discount,
 * and a fourth column for imported brands. Both exported tables are the same component with a
 * fixed flag. A press on a row opens the page of that grade, and hands over the chosen region if
 * the table is on the electric results. The table reads the route and the store itself, so it only
 * works inside a screen of the navigator and below the store provider.
 */
import { useRoute } from '@react-navigation/native';
import { StyleSheet, View } from 'react-native';

import { CarStatusTag } from '@/cars/cards/CarStatusTag';
import { formatListPrice, formatPrice } from '@/cars/priceRange';
import { airbridgeEvent } from '@/core/analytics/eventLog';
import { CAR_STATUS_TYPE } from '@/core/config/constants';
import { navigate } from '@/core/navigation/navigation';
import { CAR_DETAIL, ELECTRIC_SEARCH_RESULT } from '@/core/navigation/routeNames';
import { useAppSelector } from '@/core/state/store';
import { Colors } from '@/core/theme';
import { EventButton } from '@/ui/buttons/EventButton';
import { useIsNarrow } from '@/ui/layout/useIsNarrow';
import { useScreenSize } from '@/ui/layout/useScreenSize';
import { Typography } from '@/ui/text/Typography';

import { Header, HeaderWrapper, Row, RowWrapper } from '../../brandPrice/CustomTable';
import { RESULT_CLICK_EVENT } from '../searchEvents';
import type { SearchResultGrade } from '../types';

/**
 * Created once, so all rows of all tables share the same array.
 */
const ROW_EVENTS = [airbridgeEvent(RESULT_CLICK_EVENT, { action: '차량 리스트' })];

/** On a screen that is narrower than this, four columns only fit with smaller type. */
const SMALL_TYPE_WIDTH = 360;

/**
 * `rate` is the percentage as text, without a sign. The text '0' means no discount, and an empty
 * text hides only the percentage.
 */
type DiscountProps = { hasSmallType: boolean; price: number; discounted: number | null; rate: string };

/** Shows how much the buyer saves. `price` is the list price, and `discounted` the reduced price. */
function DiscountCell({ hasSmallType, price, discounted, rate }: DiscountProps) {
  // Without a discount, the server sends -2, 0 or null. Without a price, the discount is unknown.
  if (!price || !discounted || discounted === -2 || rate === '0') {
    return <Typography.L12 color={Colors.base.grey600}>-</Typography.L12>;
  }
  // For example, a list price of 35,000,000 and a reduced price of 33,000,000 give a saving of
  // 2,000,000, with a rate such as -5.7% after it.
  return (
    <>
      <Typography.L12 isBold style={[styles.centred, hasSmallType && styles.smallType]}>
        {formatPrice(price - discounted)}
      </Typography.L12>
      {!!rate && <Typography.L11 color={Colors.primary.red_kavrin}>-{rate}%</Typography.L11>}
    </>
  );
}

/**
 * Without `grades`, the table has no rows.
 */
type Props = { brand: string; grades: SearchResultGrade[] | undefined };

/**
 * The grades of a model, with their prices. Imported brands have another column, for the discount of their own finance
 * company.
 */
function GradeTable({ brand, grades, isImported }: Props & { isImported: boolean }) {
  // The widths must add up to 100 percent: 40 + 3 × 20 with the finance column, and 50 + 2 × 25
  // without it.
  const [nameWidth, priceWidth] = isImported ? [40, 20] : [50, 25];
  // The narrow layout has no title row. Each cell also gets its title as `name`, so a changed
  // title must be changed in both places.
  const isNarrow = useIsNarrow();
  const { width } = useScreenSize();
  // Three columns keep the normal size on every screen. An imported table that is 350 wide gets
  // the smaller type, unless the layout is narrow.
  const hasSmallType = isImported && !isNarrow && width < SMALL_TYPE_WIDTH;
  // Both result screens use this table, so only the route name tells them apart. For other cars
  // `region` stays undefined, and spreading undefined adds no route parameters.
  const isElectric = useRoute().name === ELECTRIC_SEARCH_RESULT;
  // The price of an electric car depends on the region, so the page of the car needs it.
  const region = useAppSelector(({ selectionList }) => (isElectric ? selectionList.cityData : undefined));
  // `as const` keeps `align` as the literal 'center'. Otherwise its type would widen to any
  // string.
  const priceColumn = { percentage: priceWidth, align: 'center' } as const;
  return (
    <View>
      {!isNarrow && (
        <HeaderWrapper>
          <Header percentage={nameWidth} align="left">
            <Typography.L11 color={Colors.base.grey600}>등급명</Typography.L11>
          </Header>
          {['출고가', '할인'].map((title) => (
            <Header key={title} {...priceColumn}>
              <Typography.L11 color={Colors.base.grey600}>{title}</Typography.L11>
            </Header>
          ))}
          {isImported && (
            <Header {...priceColumn}>
              <Typography.L10 color={Colors.base.grey600} style={styles.centred}>
                {`${brand ?? ''}\n금융 할인`}
              </Typography.L10>
            </Header>
          )}
        </HeaderWrapper>
      )}
      {grades?.map((grade) => (
        <EventButton
          key={grade.id_cargrade}
          events={ROW_EVENTS}
          onPress={() => navigate(CAR_DETAIL, { id: grade.id_cargrade, from: 'condition_result', ...region })}
        >
          <RowWrapper>
            <Row percentage={nameWidth} align="left">
              <View style={styles.name}>
                <Typography.L13>{grade.grade}</Typography.L13>
                {grade.state !== CAR_STATUS_TYPE.sale && <CarStatusTag statusNum={grade.state} />}
              </View>
            </Row>
            <Row {...priceColumn} name="출고가">
              <Typography.L12
                color={Colors.base.grey600}
                style={[styles.centred, hasSmallType && styles.smallType]}
              >
                {formatListPrice(grade)}
              </Typography.L12>
            </Row>
            <Row {...priceColumn} name="할인">
              <DiscountCell
                hasSmallType={hasSmallType}
                price={grade.price}
                discounted={grade.discounted}
                rate={grade.discount_rate}
              />
            </Row>
            {isImported && (
              <Row {...priceColumn} name={`${brand ?? ''} 금융 할인`}>
                <DiscountCell
                  hasSmallType={hasSmallType}
                  price={grade.price}
                  discounted={grade.discounted_jasa}
                  rate={grade.discount_jasa_rate}
                />
              </Row>
            )}
          </RowWrapper>
        </EventButton>
      ))}
    </View>
  );
}

/**
 * The flag follows the spread, so that no passed property can replace it.
 */
export const DomesticGradeTable = (props: Props) => <GradeTable {...props} isImported={false} />;
export const ImportedGradeTable = (props: Props) => <GradeTable {...props} isImported />;

const styles = StyleSheet.create({
  name: { maxWidth: '100%', paddingRight: 6, gap: 6 },
  smallType: { fontSize: 10.5 },
  centred: { textAlign: 'center' },
});

import { useRoute } from '@react-navigation/native';
import { StyleSheet, View } from 'react-native';

import { CarStatusTag } from '@/cars/cards/CarStatusTag';
import { airbridgeEvent } from '@/core/analytics/eventLog';
import { CAR_STATUS_TYPE } from '@/core/config/constants';
import { convertNumToKrw } from '@/core/format';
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

const ROW_EVENTS = [airbridgeEvent(RESULT_CLICK_EVENT, { action: '차량 리스트' })];

const inManwon = (won: number) => `${convertNumToKrw(won)}만원`;

const getPriceText = ({ state, price }: SearchResultGrade) =>
  typeof price !== 'number' || (state === CAR_STATUS_TYPE.releasingSoon && price < 10)
    ? '미정'
    : inManwon(price);

/** Below this width four columns leave no room between long amounts. */
const NARROW_SCREEN = 360;

type DiscountProps = { isTight: boolean; price: number; discounted: number | null; rate: string };

/** What is taken off: the server tells the price that remains. */
function DiscountCell({ isTight, price, discounted, rate }: DiscountProps) {
  if (!discounted || discounted === -2 || rate === '0') {
    return <Typography.L12 color={Colors.base.grey600}>-</Typography.L12>;
  }
  return (
    <>
      <Typography.L12 isBold style={[styles.centred, isTight && styles.tight]}>
        {inManwon(price - discounted)}
      </Typography.L12>
      <Typography.L11 color={Colors.primary.red_kavrin}>-{rate}%</Typography.L11>
    </>
  );
}

type Props = { brand: string; grades: SearchResultGrade[] | undefined };

/** An imported brand has a column for the discount of its own finance company. */
function GradeTable({ brand, grades, isImported }: Props & { isImported: boolean }) {
  const [nameShare, figureShare] = isImported ? [40, 20] : [50, 25];
  const isNarrow = useIsNarrow();
  const { width } = useScreenSize();
  const isTight = isImported && !isNarrow && width < NARROW_SCREEN;
  const isElectric = useRoute().name === ELECTRIC_SEARCH_RESULT;
  const region = useAppSelector(({ selectionList }) => (isElectric ? selectionList.cityData : undefined));
  const figure = { percentage: figureShare, align: 'center' } as const;
  return (
    <View>
      {!isNarrow && (
        <HeaderWrapper>
          <Header percentage={nameShare} align="left">
            <Typography.L11 color={Colors.base.grey600}>등급명</Typography.L11>
          </Header>
          {['출고가', '할인'].map((title) => (
            <Header key={title} {...figure}>
              <Typography.L11 color={Colors.base.grey600}>{title}</Typography.L11>
            </Header>
          ))}
          {isImported && (
            <Header {...figure}>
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
            <Row percentage={nameShare} align="left">
              <View style={styles.name}>
                <Typography.L13>{grade.grade}</Typography.L13>
                {grade.state !== CAR_STATUS_TYPE.sale && <CarStatusTag statusNum={grade.state} />}
              </View>
            </Row>
            <Row {...figure} name="출고가">
              <Typography.L12 color={Colors.base.grey600} style={[styles.centred, isTight && styles.tight]}>
                {getPriceText(grade)}
              </Typography.L12>
            </Row>
            <Row {...figure} name="할인">
              <DiscountCell
                isTight={isTight}
                price={grade.price}
                discounted={grade.discounted}
                rate={grade.discount_rate}
              />
            </Row>
            {isImported && (
              <Row {...figure} name={`${brand ?? ''} 금융 할인`}>
                <DiscountCell
                  isTight={isTight}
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

export const DomesticGradeTable = (props: Props) => <GradeTable {...props} isImported={false} />;
export const ImportedGradeTable = (props: Props) => <GradeTable {...props} isImported />;

const styles = StyleSheet.create({
  name: { maxWidth: '100%', paddingRight: 6, gap: 6 },
  tight: { fontSize: 10.5 },
  centred: { textAlign: 'center' },
});

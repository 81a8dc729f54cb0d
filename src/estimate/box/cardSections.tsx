import { Fragment } from 'react';
import { StyleSheet, View } from 'react-native';

import { subtractDiscount } from '@/cars/priceRange';
import { joinTexts } from '@/core/format';
import { Colors } from '@/core/theme';
import { isEmpty } from '@/core/utils';
import { Typography } from '@/ui/text/Typography';

import type { DealerMatch, EstimateCarEntry, EstimateRequest } from './types';
import { formatWon } from '../calculator/formatEstimate';
import { Divider } from '../calculator/results/resultParts';
import { DEPOSIT_TYPE } from '../consulting/consultingTypes';

const isLeaseOrRent = ({ buy_type_name: name }: EstimateRequest) => name === '리스' || name === '렌트';

/** Returns the buy type with its conditions, such as "할부 (48개월 / 선납금 30%)". */
function describeBuyType(request: EstimateRequest): string {
  const { buy_type_name: name, term, deposit, sell_type } = request;
  if (name === '현금') return name;
  const isDeposit = isLeaseOrRent(request) && sell_type === DEPOSIT_TYPE.deposit;
  const paymentLabel = isDeposit ? '보증금' : '선납금';
  const hasUpFrontPayment = (name === '할부' || isLeaseOrRent(request)) && typeof deposit === 'number';
  const conditions = [
    typeof term === 'number' && `${term}개월`,
    hasUpFrontPayment && `${paymentLabel} ${deposit}%`,
  ];
  const conditionText = conditions.filter(Boolean).join(' / ');
  return joinTexts(name, conditionText && `(${conditionText})`);
}

/** What the user has selected for the car: the colours, the options, and the buy type with its conditions. */
export function EstimateOptions({ car, request }: { car: EstimateCarEntry; request: EstimateRequest }) {
  const interior = car.interior_colors?.join('\n');
  const exterior = car.exterior_colors?.join(', ');
  if (!interior && !exterior && !car.option_name && !request.term) return null;
  return (
    <View style={styles.section}>
      <Divider />
      {!!interior && <Row label="내장 색상" value={interior} />}
      {!!exterior && <Row label="외장 색상" value={exterior} />}
      {!!car.option_name && (
        <Row
          label="옵션"
          value={joinTexts(car.option_name, !isEmpty(car.option_price) && `(${formatWon(car.option_price)})`)}
        />
      )}
      <Row label="구매방식" value={describeBuyType(request)} />
    </View>
  );
}

/** The dealers who offer the car. `dealers` is empty until one is found, and undefined for old requests. */
export function DealerMatchList({ request, dealers }: { request: EstimateRequest; dealers?: DealerMatch[] }) {
  const textWithoutDealers = dealers
    ? '딜러 매칭 중입니다. 조금만 기다려 주세요!'
    : '매칭 딜러 정보는 22.02.01 이후 신청건부터 제공됩니다.';
  return (
    <View style={styles.section}>
      <Divider />
      <Typography.H14 style={styles.heading}>
        {dealers?.length ? `매칭 딜러 (${dealers.length})` : '매칭 딜러'}
      </Typography.H14>
      {!dealers?.length && <Typography.P13 color={Colors.base.grey600}>{textWithoutDealers}</Typography.P13>}
      {dealers?.map((dealer, index) => (
        <Fragment key={dealer.id_admin_dealer}>
          {index > 0 && <Divider />}
          <Row label="딜러" value={[dealer.dealer_name, dealer.dealer_company].filter(Boolean).join(' | ')} />
          <Row label="조건" value={describeDealerOffer(request, dealer)} isGrey={isLeaseOrRent(request)} />
        </Fragment>
      ))}
    </View>
  );
}

/** Returns the dealer's price and discount. For a lease or a rent, the dealer names them in the consultation. */
function describeDealerOffer(request: EstimateRequest, dealer: DealerMatch): string {
  if (isLeaseOrRent(request)) return '상담을 통해 안내 드릴 예정입니다.';
  if (!['현금', '할부'].includes(request.buy_type_name)) return '';
  // Despite its name, `dealer_discount` is the price after the discount.
  const dealerPrice = dealer.dealer_discount ?? 0;
  const offer = `${formatWon(dealerPrice)}+서비스 품목`;
  const discount = subtractDiscount(request.price, dealerPrice);
  return discount === undefined ? offer : `${offer}(할인 -${formatWon(discount)})`;
}

/** A label at the left, and its value at the right. */
const Row = ({ label, value, isGrey }: { label: string; value: string; isGrey?: boolean }) => (
  <View style={styles.row}>
    <Typography.P13 color={Colors.base.grey600} style={styles.label}>
      {label}
    </Typography.P13>
    <Typography.P13 color={isGrey ? Colors.base.grey600 : Colors.base.black} style={styles.value}>
      {value}
    </Typography.P13>
  </View>
);

const styles = StyleSheet.create({
  section: { gap: 10 },
  heading: { marginTop: 6 },
  row: { flexDirection: 'row' },
  label: { width: 64 },
  value: { flex: 1, minWidth: 0 },
});

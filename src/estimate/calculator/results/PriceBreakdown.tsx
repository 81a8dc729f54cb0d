import { Pressable, StyleSheet } from 'react-native';

import { settings } from '@/core/config/settings';
import { joinTexts } from '@/core/format';
import { Colors } from '@/core/theme';
import { openExternalLink } from '@/integrations/pages/openOutside';
import { InsuranceBtn } from '@/ui/buttons/InsuranceButtons';
import { Typography } from '@/ui/text/Typography';

import { CALCULATOR_BUY_TYPES, CALCULATOR_BUY_TYPES_KOR, type CalculatorBuyType } from '../buyTypeTables';
import { formatWon } from '../formatEstimate';
import { AmountRow, Divider, Notes, ResultBox } from './resultParts';

const { INSTALLMENT, LEASE, RENT, CASH } = CALCULATOR_BUY_TYPES;

/** The result of a card instalment has no price breakdown. */
type BreakdownBuyType = Exclude<CalculatorBuyType, typeof CALCULATOR_BUY_TYPES.ADINSTALLMENT>;

const INSURANCE_QUOTE_LINKS: Record<BreakdownBuyType, string | null> = {
  [INSTALLMENT]: settings.insuranceQuoteLinks.installment,
  [LEASE]: settings.insuranceQuoteLinks.lease,
  [CASH]: settings.insuranceQuoteLinks.cash,
  [RENT]: null, // The rental company insures the car.
};

export type BreakdownAmounts = Partial<
  Record<'price' | 'optionPrice' | 'discount' | 'tax' | 'monthlyPay', number>
>;

type Props = BreakdownAmounts & {
  buyType: BreakdownBuyType;
  brand?: string;
  /** True for the offer of the brand's own finance company. */
  isBrandOffer?: boolean;
};

function getCaption({ buyType, isBrandOffer }: Props): string {
  if (isBrandOffer) return '최대 할인을 적용한\n상세 내역입니다.';
  return buyType === CASH ? '추가 금액을 포함한\n상세 내역입니다.' : '최저 금리를 적용한\n상세 내역입니다';
}

function getDiscountLabel({ buyType, brand, isBrandOffer }: Props): string {
  if (buyType !== INSTALLMENT) return `${CALCULATOR_BUY_TYPES_KOR[buyType]} 할인가`;
  return isBrandOffer ? joinTexts(brand, '금융 할인가') : '할부 할인가 (최저 금리 적용)';
}

/** Shows how the price of the car is made up, and the costs that are added to it, such as the tax. */
export function PriceBreakdown(props: Props) {
  const { buyType, price, optionPrice, discount, tax, monthlyPay } = props;
  // NaN if one of the amounts is unknown. `formatWon` then returns "-".
  const finalPrice = (price ?? NaN) + (optionPrice ?? NaN) - (discount ?? NaN);
  const quoteLink = INSURANCE_QUOTE_LINKS[buyType];
  return (
    <ResultBox style={[styles.card, !!quoteLink && styles.endingInButton]}>
      <Typography.H18 style={styles.caption}>{getCaption(props)}</Typography.H18>
      <AmountRow label="출고가" note="개소세 3.5%적용" value={formatWon(price)} />
      <AmountRow label="옵션 선택" value={formatWon(optionPrice, '+')} />
      <AmountRow label={getDiscountLabel(props)} value={formatWon(discount, '-')} isRed />
      <Divider />
      <AmountRow label="차량 가격" value={formatWon(finalPrice)} isBold />
      {Number(monthlyPay) > 0 && <AmountRow label="월납입금" value={formatWon(monthlyPay)} isBold />}
      <Divider />
      <AmountRow
        label="취등록세 (할인가 적용 전)"
        value={buyType === RENT ? '+납입금에 포함' : formatWon(tax, '+')}
      />
      <AmountRow
        label="보험료"
        value={quoteLink ? <InsuranceQuoteLink link={quoteLink} /> : '+ 납입금에 포함 (렌트사 지정)'}
      />
      <Divider />
      <Notes
        lines={[
          '- 하이브리드 차량의 경우 추가로 취등록세 할인을 받을 수 있으며, 상세 내용은 상담 시 안내해드립니다.',
          '- 위 견적서의 경우 공채 할인이 들어가 있지 않습니다.',
          buyType === INSTALLMENT && '- 금융사마다 선납금 설정조건이 다를 수 있습니다.',
          (buyType === LEASE || buyType === RENT) &&
            '- 위 견적서의 경우 계약 만기 시 필요한 차량 인수금액이 들어가 있지 않습니다.',
        ]}
      />
      {!!quoteLink && <InsuranceBtn height={34} estimateUrl={quoteLink} />}
    </ResultBox>
  );
}

/** A link to a website that calculates the price of a car insurance. */
const InsuranceQuoteLink = ({ link }: { link: string }) => (
  <Pressable role="link" style={styles.link} onPress={() => openExternalLink(link)}>
    <Typography.L13 color={Colors.ads.green} isUnderline>
      + 자동차 보험료 조회하기
    </Typography.L13>
  </Pressable>
);

const styles = StyleSheet.create({
  card: {
    marginTop: 24,
    marginBottom: 30,
    paddingVertical: 24,
    backgroundColor: Colors.base.white,
    boxShadow: '0 2px 10px rgba(0, 0, 0, 0.06)',
  },
  // The insurance button at the end already has a margin, so the card needs no padding below it.
  endingInButton: { paddingBottom: 0 },
  caption: { marginBottom: 6 },
  link: { flexShrink: 1, marginVertical: -10, paddingVertical: 10 },
});

/*
 * Draws one finance company's offer as a card that opens and closes. The header with the logo, the
 * rate and the monthly payment stays visible, and `OfferDetails` is mounted below it only while
 * the card is open. The open state belongs to the single card and starts closed, so several cards
 * can be open at once. The rate is optional: without a number, both the header and the details
 * leave it out.
 */
import { useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';

import { logAction } from '@/core/analytics/logAction';
import { Colors } from '@/core/theme';
import { Icon } from '@/ui/icons/Icon';
import { useIsNarrow, wrapped } from '@/ui/layout/useIsNarrow';
import { Typography } from '@/ui/text/Typography';

import { formatPercent, formatWon } from '../formatEstimate';
import type { CapitalOfferItem } from './offerItems';
import { FinanceCompany, OfferDetails } from './offerParts';
import { Divider, ResultBox } from './resultParts';

type Props = CapitalOfferItem & {
  /** The label of the buy type, such as "리스". */
  buyType?: string;
};

const { red_kavrin } = Colors.primary;

/** The offer of a finance company. A tap on the card shows or hides the details. */
export function CapitalOfferCard({
  buyType = '차량',
  isRecommend,
  logoUrl,
  capitalName,
  interestRate,
  monthlyPay,
  discount,
}: Props) {
  const [isExpanded, setExpanded] = useState(false);
  // Testing the type rather than the truthiness keeps the rate visible when it is 0. Offers for a
  // lease or a rent come with undefined and so show no rate.
  const hasRate = typeof interestRate === 'number';

  function toggleDetails(): void {
    // `isExpanded` still has its value from before the tap, so opening the card is logged and
    // closing it is not.
    if (!isExpanded) {
      logAction('estimate_result_interest_click', '카드사별 금리 클릭');
    }
    setExpanded(!isExpanded);
  }

  // The discount is negated here instead of passing "-" as the sign: 500000 goes to `formatWon` as
  // -500000. The `discount &&` guard keeps undefined as it is, which gives "-"; negating it would
  // give NaN. It also keeps 0 from becoming -0.
  return (
    <ResultBox>
      <Pressable
        role="button"
        aria-expanded={isExpanded}
        style={[styles.header, useIsNarrow() && wrapped]}
        onPress={toggleDetails}
      >
        <FinanceCompany logoUrl={logoUrl} name={capitalName} />
        {hasRate && <LabeledValue label="금리" value={formatPercent(interestRate)} />}
        <LabeledValue
          label={isRecommend ? '최저 월납입금' : '월납입금'}
          value={formatWon(monthlyPay)}
          isRed={isRecommend}
        />
        <Icon name={isExpanded ? 'arrow_up' : 'arrow_down'} size={16} color={Colors.base.grey500} />
      </Pressable>
      {isExpanded && (
        <>
          <Divider />
          {capitalName === '삼성카드 다이렉트 오토 할부' && (
            <Typography.P12>
              <Typography.P12 isBold color={red_kavrin}>
                카브린 추천
              </Typography.P12>{' '}
              선수금 없이도 할부 이용 가능, 최대 60개월, 최대 1억까지
            </Typography.P12>
          )}
          <OfferDetails
            discountLabel={`${buyType} 할인가`}
            discount={formatWon(discount && -discount)}
            rate={hasRate ? `연 ${formatPercent(interestRate, '~')}` : undefined}
            monthlyPay={monthlyPay}
          />
        </>
      )}
    </ResultBox>
  );
}

/**
 * `isRed` colours only the label, which marks the cheapest offer. The amount itself keeps its
 * usual colour.
 */
const LabeledValue = ({ label, value, isRed }: { label: string; value: string; isRed?: boolean }) => (
  <View style={styles.figure}>
    <Typography.L11 color={isRed ? red_kavrin : Colors.base.grey600}>{label}</Typography.L11>
    <Typography.H14>{value}</Typography.H14>
  </View>
);

const styles = StyleSheet.create({
  // The negative margin extends the button over the padding of `ResultBox`: a tap anywhere on the closed card opens it.
  header: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'flex-end',
    gap: 10,
    margin: -16,
    padding: 16,
    paddingRight: 12,
  },
  figure: { alignItems: 'flex-end', gap: 4 },
});

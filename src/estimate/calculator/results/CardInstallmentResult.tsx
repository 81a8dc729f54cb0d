import { DEFAULT_IMAGE_URL } from '@/core/config/constants';

import { formatPercent, formatWon } from '../formatEstimate';
import type { CalculatorResult } from '../types';
import { FinanceCompany, OfferDetails } from './offerParts';
import { ResultBox, ResultSection } from './resultParts';

/** The result of a card instalment. Only one card company makes an offer. */
export const CardInstallmentResult = ({ info, discount }: { info: CalculatorResult; discount: number }) => (
  <ResultSection>
    <ResultBox>
      <FinanceCompany logoUrl={`${DEFAULT_IMAGE_URL}logos/shinhan-card.png`} name="신한카드 할부" />
      <OfferDetails
        discount={formatWon(discount, '-')}
        rate={`연 ${formatPercent(info.interest)}`}
        monthlyPay={info.monthly_pay}
      />
    </ResultBox>
  </ResultSection>
);

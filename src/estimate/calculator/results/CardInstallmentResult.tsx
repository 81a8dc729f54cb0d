import { DEFAULT_IMAGE_URL } from '@/core/config/constants';

import { percent, won } from '../formatEstimate';
import type { CalculatorResult } from '../types';
import { Lender, OfferDetails } from './offerParts';
import { ResultBox, ResultSection } from './resultParts';

export const CardInstallmentResult = ({ info, discount }: { info: CalculatorResult; discount: number }) => (
  <ResultSection>
    <ResultBox>
      <Lender logoUrl={`${DEFAULT_IMAGE_URL}logos/shinhan-card.png`} name="신한카드 할부" />
      <OfferDetails
        discount={`-${won(discount)}`}
        rate={`연 ${percent(info.interest)}`}
        monthlyPay={info.monthly_pay}
      />
    </ResultBox>
  </ResultSection>
);

/*
 * Shows the result of a lease or a rent, which differ only in the buy type handed to one shared
 * component. The server's result is split by `listLeaseOrRentOffers`: its items become cards, and
 * its monthly payment goes to the price breakdown. The prices of the car and its options come from
 * the caller instead.
 */
import { View } from 'react-native';

import { CALCULATOR_BUY_TYPES, CALCULATOR_BUY_TYPES_KOR } from '../buyTypeTables';
import type { CalculatorResult } from '../types';
import { CapitalOfferCard } from './CapitalOfferCard';
import { listLeaseOrRentOffers } from './offerItems';
import { PriceBreakdown } from './PriceBreakdown';
import { ResultSection } from './resultParts';

type ContractType = typeof CALCULATOR_BUY_TYPES.LEASE | typeof CALCULATOR_BUY_TYPES.RENT;

/**
 * `optionPrice` may be undefined, and the breakdown then shows "-" for the options and for the
 * final car price.
 */
type Props = { price: number; optionPrice: number | undefined; result: CalculatorResult; carBrand: string };

/** The offers for a lease or a rent, and below them the price breakdown. */
function LeaseOrRentResult({ buyType, result, carBrand, ...prices }: Props & { buyType: ContractType }) {
  // `monthlyPay` can be set although `items` is empty. Without any offer it is undefined, and the
  // breakdown omits its row.
  const { items, monthlyPay } = listLeaseOrRentOffers(result);
  return (
    <ResultSection>
      <View style={{ gap: 12 }}>
        {items.map((item, index) => (
          <CapitalOfferCard key={index} {...item} buyType={CALCULATOR_BUY_TYPES_KOR[buyType]} />
        ))}
      </View>
      <PriceBreakdown
        {...prices}
        buyType={buyType}
        brand={carBrand}
        discount={result.discount}
        tax={result.register_tax}
        monthlyPay={monthlyPay}
      />
    </ResultSection>
  );
}

export const LeaseResult = (props: Props) => (
  <LeaseOrRentResult {...props} buyType={CALCULATOR_BUY_TYPES.LEASE} />
);
export const RentResult = (props: Props) => (
  <LeaseOrRentResult {...props} buyType={CALCULATOR_BUY_TYPES.RENT} />
);

import type { CalculatorResult, FinanceCompanyOffer } from '../types';

export type CapitalOfferItem = {
  /** True for the cheapest offer. */
  isRecommend: boolean;
  logoUrl: string;
  capitalName: string;
  interestRate?: number;
  monthlyPay: number;
  discount: number | undefined;
};

/** The offers of finance companies whose name contains one of these texts are not shown. */
const HIDDEN_COMPANIES = ['롯데', 'DGB 캐피탈 다이렉트'];
const HIDDEN_FROM_INSTALLMENTS = [...HIDDEN_COMPANIES, '삼성카드 다이렉트'];

const getOffers = ({ additional_list }: CalculatorResult) => additional_list ?? [];

/** An offer without a name is not shown, because it may come from a hidden company. */
const isShown = ({ capital_name: name }: FinanceCompanyOffer, hiddenCompanies: string[]) =>
  !!name && !hiddenCompanies.some((company) => name.includes(company));

/** Converts offers of the server into the props of `CapitalOfferCard`. The first offer is the cheapest one. */
const toOfferItems = (offers: FinanceCompanyOffer[], { discount }: CalculatorResult) =>
  offers.map((offer, index): CapitalOfferItem => ({
    isRecommend: index === 0,
    logoUrl: offer.image_url,
    capitalName: offer.capital_name,
    interestRate: offer.realrate,
    monthlyPay: offer.monthy_pay,
    discount,
  }));

/** Separates the offer of the car brand's own finance company ("jasa") from the other offers. */
export function splitInstallmentOffers(result: CalculatorResult) {
  const offers = getOffers(result);
  // The server does not mark the brand's offer, but sends its interest rate separately.
  const isBrandOffer = (offer: FinanceCompanyOffer) => offer.realrate === result.interast_rate_jasa;
  const otherOffers = offers.filter(
    (offer) => isShown(offer, HIDDEN_FROM_INSTALLMENTS) && !isBrandOffer(offer),
  );
  return { brandOffer: offers.find(isBrandOffer), items: toOfferItems(otherOffers, result) };
}

/** Returns the offers for a lease or a rent, and the monthly payment for the price breakdown below them. */
export function listLeaseOrRentOffers(result: CalculatorResult) {
  const offers = getOffers(result);
  const shownOffers = offers.filter((offer) => isShown(offer, HIDDEN_COMPANIES));
  return {
    // The offers for a lease or a rent are shown without an interest rate.
    items: toOfferItems(shownOffers, result).map((item) => ({ ...item, interestRate: undefined })),
    // The payment of the first shown offer. If no offer is shown, the payment of the first hidden offer.
    monthlyPay: (shownOffers[0] ?? offers[0])?.monthy_pay,
  };
}

import type { CalculatorResult, FinanceCompanyOffer } from '../types';

export type CapitalOfferItem = {
  /** The cheapest of those shown. */
  isRecommend: boolean;
  logoUrl: string;
  capitalName: string;
  interestRate?: number;
  monthlyPay: number;
  discount: number | undefined;
};

/** Companies whose offers are not shown, by a part of their name. */
const LEFT_OUT = ['롯데', 'DGB 캐피탈 다이렉트'];
const LEFT_OUT_OF_INSTALLMENTS = [...LEFT_OUT, '삼성카드 다이렉트'];

const offersOf = ({ additional_list }: CalculatorResult) =>
  Array.isArray(additional_list) ? additional_list : [];

/** An offer without a name cannot be told from those, and is left out too. */
const isShown = ({ capital_name: name }: FinanceCompanyOffer, leftOut: string[]) =>
  !!name && !leftOut.some((part) => name.includes(part));

const toItems = (offers: FinanceCompanyOffer[], { discount }: CalculatorResult) =>
  offers.map((offer, index): CapitalOfferItem => ({
    isRecommend: index === 0,
    logoUrl: offer.image_url,
    capitalName: offer.capital_name,
    interestRate: offer.realrate,
    monthlyPay: offer.monthy_pay,
    discount,
  }));

/** The brand's own offer is known by its rate alone. */
export function splitInstallmentOffers(report: CalculatorResult) {
  const offers = offersOf(report);
  const isBrandsOwn = (offer: FinanceCompanyOffer) => offer.realrate === report.interast_rate_jasa;
  const others = offers.filter((offer) => isShown(offer, LEFT_OUT_OF_INSTALLMENTS) && !isBrandsOwn(offer));
  return { brandsOwn: offers.find(isBrandsOwn), items: toItems(others, report) };
}

/** The offers of a lease or a rent name no rate. Its payment is that of the first one shown, so that both read the same. */
export function listContractOffers(report: CalculatorResult) {
  const offers = offersOf(report);
  const shown = offers.filter((offer) => isShown(offer, LEFT_OUT));
  return {
    items: toItems(shown, report).map((item) => ({ ...item, interestRate: undefined })),
    monthlyPay: (shown[0] ?? offers[0])?.monthy_pay,
  };
}

import { useEffect, useEffectEvent, useState, type ReactElement } from 'react';
import { StyleSheet, View } from 'react-native';

import { logAction } from '@/core/analytics/logAction';
import { joinTexts } from '@/core/format';
import { useIsScreenFocused } from '@/core/navigation/useIsScreenFocused';

import { CALCULATOR_BUY_TYPES } from '../buyTypeTables';
import { formatPercent, formatWon } from '../formatEstimate';
import type { CalculatorResult, FinanceCompanyOffer } from '../types';
import { CapitalOfferCard } from './CapitalOfferCard';
import { splitInstallmentOffers, type CapitalOfferItem } from './offerItems';
import { FinanceCompany, OfferDetails } from './offerParts';
import { PriceBreakdown, type BreakdownAmounts } from './PriceBreakdown';
import { Notes, ResultBox, ResultSection } from './resultParts';
import { ResultSegmentTabView } from './ResultSegmentTabView';

type Props = {
  isImported: boolean;
  result: CalculatorResult;
  carBrand: string;
  /** The discount to show if the brand's own finance company makes no offer. */
  carDiscount: number;
  /** Called with true if the selected tab has the offer of the brand's own finance company ("jasa"). */
  onIsJasaChange: (isJasa: boolean) => void;
};

const INSTALLMENT_ROUTES = [
  { key: 'max_discount', title: '최대 할인' },
  { key: 'min_interest', title: '최저 금리' },
] as const;

type Tab = (typeof INSTALLMENT_ROUTES)[number];

/** The instalment offers. An offer of the car brand's own finance company ("jasa") has a tab of its own. */
export function CapitalResultTabs({ isImported, result, carBrand, carDiscount, onIsJasaChange }: Props) {
  const [tab, setTab] = useState<Tab>(INSTALLMENT_ROUTES[0]);
  const reportIsJasa = useEffectEvent(onIsJasaChange);
  // `onIsJasaChange` writes into the store. Don't call it while another calculator covers this one, because the store
  // then belongs to the other calculator.
  const isFocused = useIsScreenFocused();
  useEffect(() => {
    if (isFocused) reportIsJasa(tab.key === 'max_discount');
  }, [tab, isFocused]);

  function changeTab(index: number): void {
    const newTab = INSTALLMENT_ROUTES[index] ?? tab;
    setTab(newTab);
    logAction('estimate_result_tab_click', newTab.title);
  }

  const { brandOffer, items } = splitInstallmentOffers(result);
  const hasBrandOffer = isImported && Number(result.interast_rate_jasa) > 0;
  const commonProps = {
    carBrand,
    price: result.base_price,
    optionPrice: result.option_price,
    tax: result.register_tax,
  };
  const lowestRateOffers = (
    <LowestRateOffers
      {...commonProps}
      capitalItems={items}
      discount={hasBrandOffer ? result.discount : carDiscount}
      monthlyPay={items[0]?.monthlyPay ?? result.monthly_pay}
    />
  );

  if (!hasBrandOffer) return <ResultSection>{lowestRateOffers}</ResultSection>;
  const pages: Record<Tab['key'], ReactElement> = {
    max_discount: <MaxDiscountOffer {...commonProps} offer={brandOffer} />,
    min_interest: lowestRateOffers,
  };
  return (
    <ResultSection>
      <ResultSegmentTabView
        routes={INSTALLMENT_ROUTES}
        currentIndex={INSTALLMENT_ROUTES.indexOf(tab)}
        onIndexChange={changeTab}
        renderScene={() => pages[tab.key]}
      />
    </ResultSection>
  );
}

type SceneProps = BreakdownAmounts & { carBrand: string };

/** The content of the tab with the offer of the brand's own finance company. */
function MaxDiscountOffer({ offer, carBrand, ...amounts }: SceneProps & { offer?: FinanceCompanyOffer }) {
  return (
    <>
      <View style={styles.offers}>
        <Notes lines={[joinTexts('최대 할인은', carBrand, '금융상품 이용 시 적용됩니다.')]} />
        {offer && (
          <ResultBox>
            <FinanceCompany logoUrl={offer.image_url} name={offer.capital_name} />
            <OfferDetails
              discountLabel={joinTexts(carBrand, '금융 할인가')}
              discount={formatWon(offer.discountPrice, '-')}
              rate={`연${formatPercent(offer.realrate, '~')}`}
              monthlyPay={offer.monthy_pay}
            />
          </ResultBox>
        )}
      </View>
      <PriceBreakdown
        {...amounts}
        isBrandOffer
        buyType={CALCULATOR_BUY_TYPES.INSTALLMENT}
        brand={carBrand}
        discount={offer?.discountPrice}
        monthlyPay={offer?.monthy_pay}
      />
    </>
  );
}

/** The offers of all other finance companies. */
function LowestRateOffers({
  capitalItems,
  carBrand,
  ...amounts
}: SceneProps & { capitalItems: CapitalOfferItem[] }) {
  return (
    <>
      <View style={styles.offers}>
        <Notes
          lines={[
            '월납입금이 제일 저렴한 금융사가 적용됩니다.',
            '최저금리 진행 시 상세 옵션은 구매 상담신청에서 확인 가능합니다.',
          ]}
        />
        {capitalItems.map((item, index) => (
          <CapitalOfferCard key={index} {...item} discount={amounts.discount} />
        ))}
      </View>
      <PriceBreakdown {...amounts} buyType={CALCULATOR_BUY_TYPES.INSTALLMENT} brand={carBrand} />
    </>
  );
}

const styles = StyleSheet.create({ offers: { gap: 12 } });

import { useEffect, useEffectEvent, useState, type ReactElement } from 'react';
import { StyleSheet, View } from 'react-native';

import { logAction } from '@/core/analytics/logAction';
import { useIsScreenFocused } from '@/core/navigation/useIsScreenFocused';

import { CALCULATOR_BUY_TYPES } from '../buyTypeTables';
import { percent, won } from '../formatEstimate';
import type { CalculatorResult, FinanceCompanyOffer } from '../types';
import { CapitalOfferCard } from './CapitalOfferCard';
import { splitInstallmentOffers, type CapitalOfferItem } from './offerItems';
import { Lender, OfferDetails } from './offerParts';
import { PriceBreakdown, type BreakdownAmounts } from './PriceBreakdown';
import { Notes, ResultBox, ResultSection } from './resultParts';
import { ResultSegmentTabView } from './ResultSegmentTabView';

type Props = {
  isImported: boolean;
  report: CalculatorResult;
  carBrand: string;
  /** The discount of a car that gets no offer from its brand. */
  originDiscount: number;
  handleIsJasaSet: (isJasa: boolean) => void;
};

const INSTALLMENT_ROUTES = [
  { key: 'max_discount', title: '최대 할인' },
  { key: 'min_interest', title: '최저 금리' },
] as const;

type Tab = (typeof INSTALLMENT_ROUTES)[number];

/** The instalment offers: the brand's own on a tab of its own, where there is one. */
export function CapitalResultTabs({ isImported, report, carBrand, originDiscount, handleIsJasaSet }: Props) {
  const [tab, setTab] = useState<Tab>(INSTALLMENT_ROUTES[0]);
  const tellChoice = useEffectEvent(handleIsJasaSet);
  // A late answer may come to a calculator beneath another one.
  const isInFront = useIsScreenFocused();
  useEffect(() => {
    if (isInFront) tellChoice(tab.key === 'max_discount');
  }, [tab, isInFront]);

  function changeTab(index: number): void {
    const next = INSTALLMENT_ROUTES[index] ?? tab;
    setTab(next);
    logAction('estimate_result_tab_click', next.title);
  }

  const { brandsOwn, items } = splitInstallmentOffers(report);
  const hasTabs = isImported && Number(report.interast_rate_jasa) > 0;
  const shared = {
    carBrand,
    price: report.base_price,
    optionPrice: report.option_price,
    tax: report.register_tax,
  };
  const lowestRate = (
    <LowestRateOffers
      {...shared}
      capitalItems={items}
      discount={hasTabs ? report.discount : originDiscount}
      monthlyPay={items[0]?.monthlyPay ?? report.monthly_pay}
    />
  );

  if (!hasTabs) return <ResultSection>{lowestRate}</ResultSection>;
  const pages: Record<Tab['key'], ReactElement> = {
    max_discount: <MaxDiscountOffer {...shared} offer={brandsOwn} />,
    min_interest: lowestRate,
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

function MaxDiscountOffer({ offer, carBrand, ...amounts }: SceneProps & { offer?: FinanceCompanyOffer }) {
  return (
    <>
      <View style={styles.offers}>
        <Notes lines={[`최대 할인은 ${carBrand} 금융상품 이용 시 적용됩니다.`]} />
        {offer && (
          <ResultBox>
            <Lender logoUrl={offer.image_url} name={offer.capital_name} />
            <OfferDetails
              discountLabel={`${carBrand} 금융 할인가`}
              discount={`-${won(offer.discountPrice)}`}
              rate={`연${percent(offer.realrate, '~')}`}
              monthlyPay={offer.monthy_pay}
            />
          </ResultBox>
        )}
      </View>
      <PriceBreakdown
        {...amounts}
        isBrandsOwn
        buyType={CALCULATOR_BUY_TYPES.INSTALLMENT}
        brand={carBrand}
        discount={offer?.discountPrice}
        monthlyPay={offer?.monthy_pay}
      />
    </>
  );
}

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

import { useEffect, useEffectEvent, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { logAction } from '@/core/analytics/logAction';
import { BUY_TYPES } from '@/core/config/constants';
import { INSTALLMENT_ROUTES } from '@/core/navigation/tabRoutes';

import type { CalculatorResult, FinanceCompanyOffer } from '../types';
import { percent, won } from '../wording';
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

const MAX_DISCOUNT_TAB = 0;

/** The instalment offers: the brand's own on a tab of its own, where there is one. */
export function CapitalResultTabs({ isImported, report, carBrand, originDiscount, handleIsJasaSet }: Props) {
  const [tab, setTab] = useState(MAX_DISCOUNT_TAB);
  const tellChoice = useEffectEvent(handleIsJasaSet);
  useEffect(() => tellChoice(tab === MAX_DISCOUNT_TAB), [tab]);

  function changeTab(index: number): void {
    setTab(index);
    const action = INSTALLMENT_ROUTES[index]?.title;
    logAction('estimate_result_tab_click', action);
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
  return (
    <ResultSection>
      <ResultSegmentTabView
        routes={INSTALLMENT_ROUTES}
        currentIndex={tab}
        onIndexChange={changeTab}
        renderScene={(index) =>
          index === MAX_DISCOUNT_TAB ? <MaxDiscountOffer {...shared} offer={brandsOwn} /> : lowestRate
        }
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
        tabIndex={MAX_DISCOUNT_TAB}
        buyType={BUY_TYPES.INSTALLMENT}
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
      <PriceBreakdown {...amounts} buyType={BUY_TYPES.INSTALLMENT} brand={carBrand} />
    </>
  );
}

const styles = StyleSheet.create({ offers: { gap: 12 } });

/*
 * Turns the preview of popular cars by price into tabs for `PopularSection`. Server data and the
 * app's own tab list are matched by position, and the app's values fill in where the server's are
 * missing.
 */
import { logAction } from '@/core/analytics/logAction';
import { convertNumToKrw } from '@/core/format';
import { navigate } from '@/core/navigation/navigation';
import { PRICE_RANGE_VIEW_MORE } from '@/core/navigation/routeNames';

import { useFetchPopularRankPreviewList } from '../homePreviewHooks';
import { PopularSection, type PopularTab } from './PopularSection';
import { POPULAR_PRICE_PREVIEW_RANGE } from './priceTabs';
import { SectionFailure } from '../SectionFailure';

const SECTION_PROPS = { title: '가격대별 인기 차량', marginBottom: 54 };

/** The section of the home screen with popular cars by monthly payment. */
export function PopularPriceRange() {
  // `null` means that loading failed and shows the failure notice. While the value is undefined or
  // empty, the section is left out.
  const preview = useFetchPopularRankPreviewList();
  if (preview === null) return <SectionFailure {...SECTION_PROPS} />;
  if (!preview?.length) return null;

  // The server returns the cars in the order of the tabs.
  const tabs = POPULAR_PRICE_PREVIEW_RANGE.map((tab, index): PopularTab => {
    const { key, title, min, listAction } = tab;
    // The button's text follows the server's price, if there is one. The tab's title and the list
    // it opens still come from the app's tab.
    const price = preview[index]?.price_range ?? tab.priceRange;
    // For 200,000 won, the text begins with "20~30만원대" (200,000 to 300,000 won).
    const moreText = `${convertNumToKrw(price)}~${convertNumToKrw(price + 100_000)}만원대 인기 차량 더보기`;
    return {
      key,
      title,
      moreText,
      cars: {
        list: preview[index]?.popular_car_list,
        isMonthlyPrice: true,
        from: 'home_byprice_car',
        eventCategory: 'home_byprice_car_list_click',
        eventAction: listAction,
      },
      onSelect: () => logAction('home_byprice_car_click', `[${title}]`),
      onMorePress: () => {
        logAction('home_byprice_car_more_click', moreText);
        // `min` selects the tab on the next screen.
        navigate(PRICE_RANGE_VIEW_MORE, { min, from: 'home' });
      },
    };
  });
  return <PopularSection {...SECTION_PROPS} tabs={tabs} />;
}

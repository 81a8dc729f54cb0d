import { logAction } from '@/core/analytics/logAction';
import { navigate } from '@/core/navigation/navigation';
import { BODY_TYPE_VIEW_MORE } from '@/core/navigation/routeNames';

import { useFetchBodyTypesPreview } from '../homePreviewHooks';
import type { BodyTypeKey } from './bodyTypes';
import { PopularSection, type PopularTab } from './PopularSection';
import { SectionFailure } from '../SectionFailure';

const SECTION_PROPS = { title: '바디타입별 인기 차량', marginBottom: 30 };
const EVENT = 'home_bodytype_car_click';

const BODY_TYPE_PRE_VIEW_ROUTES: { key: BodyTypeKey; title: string }[] = [
  { key: 'sedan', title: '세단' },
  { key: 'suv', title: 'SUV' },
  { key: 'hatchback', title: '해치백' },
  { key: 'convertible', title: '컨버터블' },
];

const getMoreButtonText = (bodyStyle: string) => `${bodyStyle} 인기 차량 더보기`;

/** The section of the home screen with popular cars by body style. */
export function HomeBodyTypeSection() {
  const preview = useFetchBodyTypesPreview();
  if (preview === null) return <SectionFailure {...SECTION_PROPS} />;
  if (!preview?.length) return null;

  // The server returns the cars in the order of the tabs.
  const tabs = BODY_TYPE_PRE_VIEW_ROUTES.map(({ key, title }, index): PopularTab => {
    const moreText = getMoreButtonText(preview[index]?.body_style ?? title);
    return {
      key,
      title,
      moreText,
      cars: {
        list: preview[index]?.popular_car_list,
        from: 'home_bodytype_car',
        eventCategory: EVENT,
        eventAction: moreText,
      },
      onSelect: () => logAction(EVENT, title),
      onMorePress: () => {
        // The button shows the server's name of the body style. This event contains the app's name, which may differ.
        logAction(EVENT, getMoreButtonText(title));
        navigate(BODY_TYPE_VIEW_MORE, { type: key, from: 'home' });
      },
    };
  });
  return <PopularSection {...SECTION_PROPS} tabs={tabs} />;
}

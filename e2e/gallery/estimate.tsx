/*
 * Opens the popup that recommends another car, with a fixed offer instead of one from a
 * consultation. The popup's parent normally controls whether it is open, so a small component
 * keeps that state.
 */
import { useState } from 'react';

import { DEFAULT_IMAGE_URL } from '@/core/config/constants';
import { RecommendCarPopup } from '@/estimate/box/RecommendCarPopup';
import type { OneClickOffer } from '@/estimate/box/types';
import { BottomPopup } from '@/ui/modals/BottomPopup';

import type { Exhibit } from './exhibit';

const OFFER: OneClickOffer = {
  targetCar: { title: '현대 그랜저', id: 1029 },
  recommendedCar: {
    img: `${DEFAULT_IMAGE_URL}cars/sedan/12151a/front.png`,
    brand: '기아',
    model: 'K8',
    year: 2024,
    grade: '2.5 노블레스',
    cargradeId: 1155,
    discountRate: '2.7',
    discountedPrice: 35_990_000,
  },
  buyTypeInfo: { buyDate: '1', location: '서울', buyType: 2, buyTypeName: '할부', term: 48, deposit: 30 },
};

/** The offer of another car after a consultation. Firebase's remote config turns it on, and only phones load that. */
function OneClickOfferPopup() {
  // The popup is open at once, without a press. Refreshing and both ways of closing set this to
  // false, and nothing sets it back: reload the page to see the popup again.
  const [isShow, setIsShow] = useState(true);
  const close = () => setIsShow(false);
  return (
    <BottomPopup isShow={isShow} isHeightAuto handleClose={close}>
      <RecommendCarPopup offer={OFFER} refresh={close} handleClose={close} />
    </BottomPopup>
  );
}

export const estimate: Exhibit[] = [{ name: 'one-click-offer', render: () => <OneClickOfferPopup /> }];

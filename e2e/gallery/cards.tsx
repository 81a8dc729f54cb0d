/*
 * Shows tags, stars, ranked car cards and insurance buttons with fixed props. The cards share one
 * set of props, and single cards override some of them to show long names, missing values or a
 * sale state. Nothing here keeps state, and the handlers do nothing.
 */
import { ScrollView, View } from 'react-native';

import { InsuranceBtn } from '@/ui/buttons/InsuranceButtons';
import { RankedCarCard } from '@/ui/cards/RankedCarCard';
import { StarRating } from '@/ui/cards/StarRating';
import { TagChip, tagTheme, type TagTheme } from '@/ui/cards/TagChip';
import { TitledSection } from '@/ui/layout/TitledSection';

import type { Exhibit } from './exhibit';

/**
 * The picture is part of the code, so the cards don't wait for the network. It must be encoded:
 * the `#` of the fill color would otherwise start the fragment of the URL and cut off the image.
 */
const CAR = `data:image/svg+xml,${encodeURIComponent(
  `<svg xmlns="http://www.w3.org/2000/svg" width="300" height="120"><path d="M10 90q0-30 40-34l40-36h90l50 34q60 4 60 36z" fill="#1d8ae4"/><circle cx="80" cy="92" r="22"/><circle cx="225" cy="92" r="22"/></svg>`,
)}`;

/**
 * Spread this first in a card: only props that come after it can override it.
 */
const card = {
  imageUrl: CAR,
  modelInfo: '그랜저 22년식',
  gradeInfo: '가솔린 2.5 프리미엄',
  discount: '5.1',
  price: '3,392',
  onPressCarViewMore: () => undefined,
};
const LONG_NAME = '더 뉴 아우디 e-트론 스포트백 퍼포먼스 콰트로 22년식';
const LONG_GRADE = '가솔린 3.5 터보 AWD 캘리그래피 블랙 잉크 에디션 7인승';

export const cards: Exhibit[] = [
  {
    name: 'tag-chips',
    // Takes the themes from `tagTheme` itself, so a new theme appears here without a change.
    // `Object.keys` returns plain strings, hence the cast. The last chip shows the look without a
    // theme.
    render: () => (
      <View style={{ flexDirection: 'row', flexWrap: 'wrap', rowGap: 8, padding: 20 }}>
        {(Object.keys(tagTheme) as TagTheme[]).map((theme) => (
          <TagChip key={theme} tagName={theme} theme={theme} />
        ))}
        <TagChip tagName="공지" isBold />
      </View>
    ),
  },
  {
    name: 'stars',
    // Covers no stars, a fraction, 5 and a rating above it. The result is an array, so each
    // element needs a key.
    render: () => [0, 3.9, 5, 7].map((rating) => <StarRating key={rating} rating={rating} />),
  },
  {
    name: 'car-cards',
    // The ranked cards scroll sideways and differ in their names, picture and discount. The cards
    // below wrap instead, and have a `state` but no ranking number.
    render: () => (
      <>
        <TitledSection
          title="많이 본 차 TOP 3"
          isTitlePaddingOnly
          isTitlePressable
          handleTitlePress={() => undefined}
        >
          <ScrollView horizontal contentContainerStyle={{ paddingHorizontal: 20 }}>
            <RankedCarCard {...card} itemIndex={1} isRankingNumber />
            <RankedCarCard
              {...card}
              itemIndex={2}
              isRankingNumber
              modelInfo={LONG_NAME}
              gradeInfo={LONG_GRADE}
            />
            <RankedCarCard {...card} itemIndex={3} isRankingNumber imageUrl="" discount="0.0" />
          </ScrollView>
        </TitledSection>
        <TitledSection title="비슷한 차" isYellowStarIcon>
          <View style={{ flexDirection: 'row', flexWrap: 'wrap', rowGap: 16 }}>
            <RankedCarCard {...card} itemIndex={1} state={1} modelInfo="출시예정" />
            <RankedCarCard {...card} itemIndex={1} state={7} modelInfo="판매일시중단" />
          </View>
        </TitledSection>
      </>
    ),
  },
  {
    name: 'insurance-buttons',
    render: () => (
      <View style={{ paddingHorizontal: 20 }}>
        <InsuranceBtn height={40} isCompare />
        <InsuranceBtn height={34} estimateUrl="https://www.example.com/" />
      </View>
    ),
  },
];

import { StyleSheet, View } from 'react-native';

import { joinTexts } from '@/core/format';
import { Colors } from '@/core/theme';
import { EventButton } from '@/ui/buttons/EventButton';
import { useIsNarrow } from '@/ui/layout/useIsNarrow';
import { lazyScreen } from '@/ui/screens/lazyScreen';
import { Typography } from '@/ui/text/Typography';

import { CarPicture } from '../cards/CarPicture';
import { formatModelWithYear } from '../modelYear';
import { ACTIONS_HEIGHT } from './actionsHeight';
import { CarListPrice } from './CarListPrice';
import { RankBadge } from './ranks';
import type { CarListItem } from './types';

// The scripts of these buttons load only when a list needs them. The rankings on the home screen have no
// such buttons.
const BookmarkSwitch = lazyScreen(() => import('./BookmarkSwitch'), { isOptional: true });
const CarListActions = lazyScreen(() => import('./CarListActions'), { isOptional: true });

export type CarListFlags = {
  /** Shows a badge with the rank on each of the first three rows. */
  isRankingTag?: boolean;
  /** For a ranking that fills the page. Adds side margins, and dividers before the ranks 11 and 21. */
  isRankingBlock?: boolean;
  isMonthlyPrice?: boolean;
  /** For the member's bookmarks. Adds a bookmark button to each row. */
  isBookmark?: boolean;
  /** Adds three buttons under each car: related posts, comparison and estimate. */
  isButtonList?: boolean;
};

type Props = CarListFlags & {
  item: CarListItem;
  index: number;
  onPress: (gradeId: number) => void;
};

/** A row of a list of cars. The car is one large button, and may have smaller buttons. */
export function CarListRow({ item, index, onPress, ...flags }: Props) {
  const { isRankingTag, isRankingBlock, isMonthlyPrice, isBookmark, isButtonList } = flags;
  const { id_cargrade: gradeId, brand, model, grade } = item;
  const isNarrow = useIsNarrow();
  const name = joinTexts(brand, formatModelWithYear(model, item.model_year || item.name));
  return (
    <View role="listitem" style={[index > 0 && styles.ruled, isRankingBlock && styles.inset]}>
      <EventButton
        style={[styles.car, isButtonList && styles.withActions, isNarrow && styles.stacked]}
        onPress={() => onPress(gradeId)}
      >
        {isRankingTag && index < 3 && <RankBadge rank={index + 1} />}
        <CarPicture uri={item.front_side_image_url || item.image_url} />
        <View style={[!isNarrow && styles.texts, isButtonList && styles.aboveActions]}>
          <Typography.L14 isBold style={isBookmark && styles.besideBookmark}>
            {name}
          </Typography.L14>
          <Typography.L12 color={Colors.base.grey800} style={styles.grade}>
            {grade}
          </Typography.L12>
          <CarListPrice item={item} isMonthlyPrice={isMonthlyPrice} />
        </View>
      </EventButton>
      {/* The smaller buttons are not inside the large one: screen readers can't reach a button inside a button. */}
      {isBookmark && <BookmarkSwitch car={item} />}
      {isButtonList && (
        <View style={[styles.actions, isNarrow && styles.wholeWidth]} pointerEvents="box-none">
          <CarListActions
            isBookmark={isBookmark}
            state={item.state}
            gradeId={gradeId}
            model={model}
            grade={grade}
            brand={brand}
            year={item.model_year}
            rating={item.rating}
            image={item.front_side_image_url}
            price={item.price}
            discountRate={item.discount_rate}
            item={item}
          />
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  ruled: { borderTopWidth: 1, borderTopColor: Colors.base.grey200 },
  inset: { marginHorizontal: 20 },
  car: { flexDirection: 'row', alignItems: 'center', gap: 12, paddingVertical: 20 },
  withActions: { alignItems: 'flex-start' },
  stacked: { flexDirection: 'column', alignItems: 'stretch' },
  texts: { flex: 1 },
  aboveActions: { paddingBottom: 10 + ACTIONS_HEIGHT },
  besideBookmark: { paddingRight: 26 },
  grade: { marginTop: 2 },
  actions: { position: 'absolute', left: 100 + 12, right: 0, bottom: 20 },
  wholeWidth: { left: 0 },
});

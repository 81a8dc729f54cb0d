/*
 * Shows a horizontal row of cards with cars similar to the one given by `carGradeId`, under a
 * title that contains the shortened model name. Nothing is rendered until the cars arrive, or if
 * there are none, so the section takes no space in these cases. A tap on a card opens the detail
 * screen of that car.
 */
import { ScrollView, StyleSheet } from 'react-native';

import { useFetchSimilarCars } from '@/accounts/userQueries';
import { convertNumToKrw, joinTexts, removeYearHead } from '@/core/format';
import { navigate } from '@/core/navigation/navigation';
import { CAR_DETAIL } from '@/core/navigation/routeNames';
import { RankedCarCard } from '@/ui/cards/RankedCarCard';
import { TitledSection } from '@/ui/layout/TitledSection';

const MAX_NAME_LENGTH = 10;

/**
 * A name of exactly 10 characters stays whole. `레인지로버 스포츠 SV` has 12, so it is cut after the
 * second space and gets three dots. Null becomes an empty text, so that the title never contains
 * the word "null".
 */
const shorten = (name: string | null) =>
  name && name.length > MAX_NAME_LENGTH ? `${name.slice(0, MAX_NAME_LENGTH)}...` : (name ?? '');

type Props = { modelName?: string; carGradeId?: number };

/** Shows cars with about the same price as the car that the user has viewed last. */
export function HomeSimilarCarList({ modelName = '', carGradeId = 0 }: Props) {
  const cars = useFetchSimilarCars(carGradeId)?.data;
  if (!cars?.length) return null;
  // Scrolling stops at multiples of 184, so this number must equal the distance between the starts
  // of two neighbouring cards. Change it together with the card width or gap.
  return (
    <TitledSection
      title={`방금 본 ${shorten(modelName)}과 비슷한`}
      marginTop={0}
      marginBottom={54}
      isTitlePaddingOnly
    >
      <ScrollView
        // When the user has viewed another car, the list has a new key, and starts at its first card again.
        key={carGradeId}
        horizontal
        showsHorizontalScrollIndicator={false}
        snapToInterval={184}
        decelerationRate={0}
        contentContainerStyle={styles.cards}
      >
        {cars.map((car, index) => (
          <RankedCarCard
            key={car.id_cargrade}
            state={car.state}
            itemIndex={index + 1}
            imageUrl={car.front_side_image_url}
            modelInfo={joinTexts(car.model, car.year && `${removeYearHead(car.year)}년식`)}
            gradeInfo={car.grade}
            discount={car.discount_rate}
            price={convertNumToKrw(Number(car.discount_price))}
            onPressCarViewMore={() => navigate(CAR_DETAIL, { id: car.id_cargrade, from: 'home' })}
          />
        ))}
      </ScrollView>
    </TitledSection>
  );
}

const styles = StyleSheet.create({ cards: { paddingLeft: 20, alignItems: 'center' } });

import { StyleSheet, View } from 'react-native';

import { Colors } from '@/core/theme';
import { isEmpty } from '@/core/utils';
import { EventButton } from '@/ui/buttons/EventButton';
import { RemoveButton } from '@/ui/buttons/RemoveButton';
import { Typography } from '@/ui/text/Typography';

import { formatModelWithYear } from '../modelYear';
import { formatPriceRange, type Price } from '../priceRange';
import { CarPicture } from './CarPicture';
import { CarPriceText } from './CarPriceText';
import { CarRatingStatusRow } from './CarRatingStatusRow';
import { showNotEditableToast, useIsWritingNewPost } from './postEditor';
import { RatingBadge } from './RatingBadge';

/** What `handleCarTagPress` gets: the tagged grade, or the brand if the tag is for a whole model year. */
export type CarTagTarget =
  { gradeId?: number; statusNum?: number } | { isNoGrade: true; brandId?: number; brand?: string };

type GradeProps = {
  grade?: string;
  statusNum?: number;
  price?: Price;
  discount?: Price;
  discountRate?: number | string | null;
};

type ModelProps = { numOfGrades?: number; minPrice?: number; maxPrice?: number };

type Props = GradeProps &
  ModelProps & {
    /** True if the tag is for all grades of a model year, and not for one grade. */
    isNoGrade?: boolean;
    /** Shows the close button on any screen. Otherwise, only the editor of a new post shows it. */
    isEditable?: boolean;
    /** True while the user edits a published post. */
    isEditing?: boolean;
    /** The key of the tag. A tap on the close button passes it to `handleCarTagDataClose`. */
    id?: number;
    brandId?: number;
    gradeId?: number;
    rating?: number | null;
    year?: number | string;
    brand?: string;
    model?: string;
    image?: string;
    handleCarTagPress?: (target: CarTagTarget) => void;
    handleCarTagDataClose?: (id: number) => void;
  };

/** The card of a car that a post is tagged with. The tag is for one grade, or for all grades of a model year. */
export function CarTagItem({ isNoGrade, isEditable, isEditing = false, id, ...car }: Props) {
  const { brand, brandId, gradeId, statusNum, rating, handleCarTagPress, handleCarTagDataClose } = car;
  const isWritingNewPost = useIsWritingNewPost(isEditing);
  const isRemovable = isEditable || isWritingNewPost;

  function handlePress(): void {
    if (isEditing) showNotEditableToast();
    else if (isNoGrade) handleCarTagPress?.({ isNoGrade, brandId, brand });
    else handleCarTagPress?.({ gradeId, statusNum });
  }

  return (
    <View>
      <EventButton style={styles.card} onPress={handlePress}>
        {isNoGrade ? (
          <RatingBadge rating={rating} />
        ) : (
          <CarRatingStatusRow rating={rating} statusNum={statusNum} />
        )}
        <View style={styles.body}>
          <View style={styles.texts}>
            <Typography.L14 isBold>
              {brand} {formatModelWithYear(car.model, car.year)}
            </Typography.L14>
            {isNoGrade ? <ModelYearDetails {...car} /> : <GradeDetails {...car} />}
          </View>
          <CarPicture uri={car.image} />
        </View>
      </EventButton>
      {isRemovable && (
        <RemoveButton label="닫기" onPress={() => id !== undefined && handleCarTagDataClose?.(id)} />
      )}
    </View>
  );
}

/** The details on the card if the tag is for one grade: its name and its price. */
const GradeDetails = ({ grade, statusNum, price, discount, discountRate }: GradeProps) => (
  <>
    <Typography.L12 color={Colors.base.grey600}>{grade}</Typography.L12>
    <CarPriceText statusNum={statusNum} price={price} discount={discount} percentage={discountRate} />
  </>
);

/** The details on the card if the tag is for all grades of a model year: the number of grades, and their prices. */
function ModelYearDetails({ numOfGrades, minPrice, maxPrice }: ModelProps) {
  const range = formatPriceRange(minPrice, maxPrice);
  return (
    <>
      {!isEmpty(numOfGrades) && (
        <Typography.L12 color={Colors.base.grey600}>+{numOfGrades}개 등급</Typography.L12>
      )}
      <Typography.L14 isBold color={range ? Colors.primary.red_kavrin : Colors.base.grey500}>
        {range ? `${range}만원` : '미정'}
      </Typography.L14>
    </>
  );
}

const styles = StyleSheet.create({
  card: { padding: 16, borderWidth: 1, borderColor: Colors.base.grey300, borderRadius: 4 },
  body: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 8, marginTop: 6 },
  texts: { flexGrow: 1, flexShrink: 1, flexBasis: 120, gap: 4 },
});

import type { ReactNode } from 'react';
import { StyleSheet, View, type TextStyle } from 'react-native';

import { CarTagItem } from '@/cars/cards/CarTagItem';
import { RatingBadge } from '@/cars/cards/RatingBadge';
import { Colors, FontFamily } from '@/core/theme';
import { getPrice } from '@/posts/postRules';
import type { Rating } from '@/posts/types';
import { StarRating } from '@/ui/cards/StarRating';
import { Icon } from '@/ui/icons/Icon';
import type { IconShape } from '@/ui/icons/iconShapes';
import { Typography } from '@/ui/text/Typography';

import type { CarTagPress } from '../usePostActions';
import type { ShownPost } from '../useShownPost';

export type BodyProps = { post: ShownPost };
export type CarBodyProps = BodyProps & { handleCarTagPress: CarTagPress };

/** A box above the post's text, for example with the budget or the colour of a car. */
export const FactBox = ({ gap, children }: { gap: number; children: ReactNode }) => (
  <View style={[styles.box, styles.fact, { gap }]}>{children}</View>
);

/** For texts in a `FactBox` that the author has typed: they can have several lines, or one very long word. */
export const factTextStyle: TextStyle = { maxWidth: '100%', textAlign: 'center' };

type RatingProps = {
  name: string;
  /** Null: the review has no rating, and all stars are grey. Undefined: no stars are shown. */
  rating?: Rating | null;
  content?: string;
  isMarginTop?: boolean;
};

/** A box with the name of what was rated, its points and stars, and a text about it. */
export const RatingBox = ({ name, rating, content, isMarginTop }: RatingProps) => (
  <View style={[styles.box, styles.rating, isMarginTop && styles.spaced]}>
    <View style={styles.score}>
      <Typography.H14>{name}</Typography.H14>
      <Typography.H14 color={Colors.primary.red_kavrin}>{`${rating ?? ''}점`}</Typography.H14>
    </View>
    {rating !== undefined && <StarRating rating={Number(rating) || 0} />}
    {!!content && <Typography.P15 style={styles.remark}>{content}</Typography.P15>}
  </View>
);

export const PriceBox = ({ title, price }: { title: string; price?: number | string }) => (
  <View style={[styles.box, styles.price, styles.spaced]}>
    <Typography.L14>{title}</Typography.L14>
    <Typography.H14>{getPrice(price)}</Typography.H14>
  </View>
);

type TargetProps = { icon: IconShape; rating?: Rating; name?: string; info?: string };

/** Shows which product, showroom or service centre a review is about. */
export const ReviewTargetHeader = ({ icon, rating, name, info }: TargetProps) => (
  <View style={[styles.box, styles.target]}>
    <Icon name={icon} size={40} />
    <View style={styles.targetTexts}>
      <Typography.H14>{name}</Typography.H14>
      <Typography.P12 color={Colors.base.grey600} style={styles.info}>
        {info}
      </Typography.P12>
    </View>
    <View style={styles.badge}>
      <RatingBadge rating={Number(rating) || 0} />
    </View>
  </View>
);

/** Shows the car that a review, a known defect or a stock inquiry is about. */
export const ReviewedCar = ({ post, handleCarTagPress }: CarBodyProps) => (
  <CarTagItem
    gradeId={post.id_cargrade}
    rating={post.car_rating}
    statusNum={post.state}
    price={post.car_price}
    year={post.car_model_year}
    brand={post.car_brand}
    model={post.car_model}
    grade={post.car_grade}
    image={post.car_image}
    handleCarTagPress={handleCarTagPress}
  />
);

const styles = StyleSheet.create({
  box: {
    alignItems: 'center',
    padding: 16,
    borderWidth: 1,
    borderColor: Colors.base.grey300,
    borderRadius: 4,
  },
  spaced: { marginTop: 20 },
  fact: { justifyContent: 'center', minHeight: 70, marginBottom: 20 },
  rating: { gap: 12 },
  score: { flexDirection: 'row', gap: 4 },
  remark: { maxWidth: '100%', fontFamily: FontFamily.regular },
  price: { gap: 8 },
  target: { flexDirection: 'row', gap: 10 },
  targetTexts: { maxWidth: 218, flex: 1, gap: 5 },
  info: { fontFamily: FontFamily.regular },
  badge: { position: 'absolute', top: -8, left: -2, borderRadius: 2, backgroundColor: Colors.base.white },
});

import { StyleSheet, View } from 'react-native';

import type { CarTag, CarTags } from '../types';
import { CarTagItem } from './CarTagItem';
import { useCarPriceAndDiscount } from './useCarPriceAndDiscount';

type EditingProps = {
  isEditing?: boolean;
  isEditable?: boolean;
  handleCarTagDataClose: (id: number) => void;
};

type Props = EditingProps & {
  /** Undefined if a draft without tags was restored. */
  carTagData: CarTags | undefined;
};

/** Shows the cars that the post in the editor is tagged with, the oldest tag first. */
export const CarTagList = ({ carTagData = {}, ...editing }: Props) =>
  // The keys are numbers, and newer tags have higher ones. `Object.entries` sorts such keys.
  Object.entries(carTagData).map(([key, tag]) => <TagCard key={key} tag={tag} {...editing} />);

const TagCard = ({ tag, ...editing }: EditingProps & { tag: CarTag }) => (
  <View style={styles.card}>
    <CarTagItem {...tag} {...useCarPriceAndDiscount(tag)} {...editing} statusNum={tag.status} />
  </View>
);

const styles = StyleSheet.create({ card: { marginHorizontal: 20, marginBottom: 24 } });

import { StyleSheet, View } from 'react-native';

import type { CarTags } from '../types';
import { CarTagItem } from './CarTagItem';

type Props = {
  /** Absent after a draft without tags was restored. */
  carTagData: CarTags | undefined;
  isEditing?: boolean;
  isEditable?: boolean;
  handleCarTagDataClose: (id: number) => void;
};

/** The cars tagged on the post being written, the oldest tag first: whole-number keys ascend by themselves. */
export const CarTagList = ({ carTagData = {}, ...editing }: Props) =>
  Object.entries(carTagData).map(([key, { status, brandId: _, ...tag }]) => (
    <View key={key} style={styles.card}>
      <CarTagItem {...tag} {...editing} statusNum={status} />
    </View>
  ));

const styles = StyleSheet.create({ card: { marginHorizontal: 20, marginBottom: 24 } });

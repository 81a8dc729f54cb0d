/*
 * Shows one model of the search results: a heading with the brand, the name with its year and a
 * picture, and below it the table of its grades. The brand decides which of the two tables is
 * drawn. It is also passed to the table, because the one for imported brands puts it into a column
 * title.
 */
import { StyleSheet, View } from 'react-native';

import { CarPicture } from '@/cars/cards/CarPicture';
import { formatModelWithYear } from '@/cars/modelYear';
import { NON_IMPORTED_BRAND_LIST } from '@/core/config/constants';
import { Colors } from '@/core/theme';
import { Typography } from '@/ui/text/Typography';

import type { SearchResultModel } from '../types';
import { DomesticGradeTable, ImportedGradeTable } from './gradeTables';

type Props = { model: SearchResultModel };

const SearchResultModelHeader = ({ model: { brand, model, year, image_url } }: Props) => (
  <View style={styles.header}>
    <View style={styles.names}>
      <Typography.L12 color={Colors.base.grey600}>{brand}</Typography.L12>
      <Typography.H18 role="heading">{formatModelWithYear(model, year)}</Typography.H18>
    </View>
    <CarPicture uri={image_url} />
  </View>
);

export function SearchResultModelBlock({ model }: Props) {
  // A brand that is not in the list gets the imported table. So a new domestic brand shows a
  // finance column until it is added there.
  const Table = NON_IMPORTED_BRAND_LIST.includes(model.brand) ? DomesticGradeTable : ImportedGradeTable;
  return (
    <View style={styles.block}>
      <SearchResultModelHeader model={model} />
      <Table brand={model.brand} grades={model.grades} />
    </View>
  );
}

const styles = StyleSheet.create({
  block: { paddingHorizontal: 20, paddingTop: 16, paddingBottom: 8 },
  header: { marginBottom: 12, flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 12 },
  names: { flexGrow: 1, flexShrink: 1, flexBasis: 120, gap: 2 },
});

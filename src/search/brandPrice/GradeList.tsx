import { StyleSheet, View } from 'react-native';

import { getChangedFuelType } from '@/core/format';
import { Colors } from '@/core/theme';
import { useIsNarrow } from '@/ui/layout/useIsNarrow';
import { LongList } from '@/ui/lists/LongList';
import { Typography } from '@/ui/text/Typography';

import { getListPriceGap, GradeInfoTable, GradeTitleTable } from './gradeCells';
import { GradeRow, type GradeTableProps } from './GradeRow';
import type { GroupsInterface } from './types';

type Props = GradeTableProps & { gradeData?: GroupsInterface[] };

/** The grades of a car with their prices. Grades with the same fuel and engine size have a common header. */
export const GradeList = (props: Props) => <LongList rows={renderGradeRows(props)} />;

/** Returns the rows of `GradeList` as an array, for a list that also has other rows. */
export const renderGradeRows = ({ gradeData, ...table }: Props) =>
  gradeData?.flatMap(({ group_type, fuel_type, grades }, index) => {
    const key = `${table.brandName} ${index}`;
    const unit = fuel_type === '전기' ? 'kWh' : 'cc';
    return [
      <GradeGroupHeader
        key={key}
        groupType={group_type && getChangedFuelType(group_type) + unit}
        brandName={table.brandName}
        isImported={table.isImported}
      />,
      ...grades.map((grade) => (
        <GradeRow
          {...table}
          key={`${key} ${grade.id_cargrade}`}
          gradeItemData={grade}
          wating={grade.wait_monthC || grade.wait_monthR}
        />
      )),
    ];
  }) ?? [];

type HeaderProps = { groupType: string; brandName: string; isImported: boolean };

/** The header above a group of grades, with the names of the group and of the columns. */
function GradeGroupHeader({ groupType, brandName, isImported }: HeaderProps) {
  const title = (
    <GradeTitleTable isImported={isImported}>
      <Typography.L12 isBold numberOfLines={2}>
        {groupType}
      </Typography.L12>
    </GradeTitleTable>
  );
  // On an enlarged page, the cells of a row are below each other. So there are no columns.
  if (useIsNarrow()) return <View style={[styles.header, styles.titleOnly]}>{title}</View>;
  return (
    <View style={styles.header}>
      {title}
      <GradeInfoTable isImported={isImported} gap={getListPriceGap(isImported)}>
        <ColumnName text="출고가" />
      </GradeInfoTable>
      <GradeInfoTable isImported={isImported}>
        <ColumnName text="할인" />
      </GradeInfoTable>
      {isImported && (
        <GradeInfoTable isImported>
          <ColumnName text={`${brandName ?? ''}\n금융 할인`} />
        </GradeInfoTable>
      )}
    </View>
  );
}

const ColumnName = ({ text }: { text: string }) => (
  <Typography.L11 color={Colors.base.grey600} style={styles.columnName}>
    {text}
  </Typography.L11>
);

const styles = StyleSheet.create({
  header: {
    height: 34,
    marginTop: 10,
    flexDirection: 'row',
    borderBottomWidth: 1,
    borderBottomColor: Colors.base.grey250,
  },
  titleOnly: { alignItems: 'center' },
  columnName: { lineHeight: 14, textAlign: 'center' },
});

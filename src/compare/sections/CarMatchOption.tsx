import { StyleSheet, View } from 'react-native';

import { SectionDivider } from '@/ui/layout/SectionDivider';

import { calcSupportOptions, calcTotalSupportOptions, judgeDisabledOptions } from '../compareValues';
import { CompareRow } from '../rows/CompareRow';
import { CompareSection, TotalBox } from '../rows/CompareSection';
import { CountRow } from '../rows/CountRow';
import type { CarCompareOption, SectionProps } from '../types';

/**
 * The categories with the IDs of their options, in the order on the screen. The server sends the names of the options.
 */
export const SORTED_OPTIONS = {
  '외장/내장': [19, 20, 2, 21, 22, 1, 23],
  안전: [24, 12, 25, 5, 6, 4, 26, 27, 28, 29, 30, 31, 32, 33, 34, 71],
  멀티미디어: [35, 36, 10, 37, 7, 9, 38, 8],
  주차보조: [3, 39, 40, 41, 11, 42],
  편의: [43, 14, 44, 45, 46, 47, 48, 49, 50, 13, 51, 52, 53, 54, 55, 56, 57, 58, 59],
  시트: [60, 61, 62, 63, 17, 16, 64, 65, 15, 66, 67, 68, 18, 69, 70],
};

export function CarMatchOption({ pair }: SectionProps) {
  return (
    <CompareSection title="옵션">
      <OptionCompareTable firstOptions={pair[0].option_info} secondOptions={pair[1].option_info} />
    </CompareSection>
  );
}

type TableProps = { firstOptions: CarCompareOption[]; secondOptions: CarCompareOption[] };

/** Shows how many options each car has. Below, each option has a row with an icon for each car. */
function OptionCompareTable({ firstOptions, secondOptions }: TableProps) {
  const hasNoFirstData = judgeDisabledOptions(firstOptions);
  const hasNoSecondData = judgeDisabledOptions(secondOptions);

  /** Counts the options of both cars for a `CountRow`. An undefined count is shown as "정보없음" (no data). */
  const getCountProps = (countOptions: (options: CarCompareOption[]) => number) => ({
    unit: '개',
    firstCount: hasNoFirstData ? undefined : countOptions(firstOptions),
    secondCount: hasNoSecondData ? undefined : countOptions(secondOptions),
  });

  function renderOptionRow(id: number, index: number, ids: number[]) {
    // The lists begin with the option 1, so the option with the ID n is at the index n - 1.
    const [first, second] = [firstOptions[id - 1], secondOptions[id - 1]];
    const title = first?.name ?? second?.name;
    if (!title) return null;
    return (
      <CompareRow
        key={id}
        shapeMode
        title={title}
        firstValue={first?.state}
        secondValue={second?.state}
        disableBorderLine={index === ids.length - 1}
      />
    );
  }

  return (
    <>
      <View style={styles.total}>
        <TotalBox>
          <CountRow title="지원옵션" {...getCountProps(calcTotalSupportOptions)} disableBorderLine />
        </TotalBox>
      </View>
      {Object.entries(SORTED_OPTIONS).map(([category, ids]) => (
        <View key={category}>
          <CountRow
            title={category}
            titleSize="large"
            titleBold
            {...getCountProps((options) => calcSupportOptions(options, ids))}
          />
          {ids.map(renderOptionRow)}
          <View style={styles.categoryEnd}>
            <SectionDivider />
          </View>
        </View>
      ))}
    </>
  );
}

const styles = StyleSheet.create({ total: { marginBottom: 30 }, categoryEnd: { paddingVertical: 8 } });

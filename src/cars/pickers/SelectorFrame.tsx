import type { ReactNode } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';

import { LoadFailure } from '@/ui/layout/LoadFailure';
import { HomeIndicatorSpace } from '@/ui/modals/HomeIndicatorSpace';
import { SelectSheetHeader } from '@/ui/modals/selectSheetParts';

import { RowsSkeleton } from './rowParts';
import { SelectorBreadcrumb } from './SelectorBreadcrumb';
import { SelectSheetScrollArea } from './SelectSheetScrollArea';

export type SelectorFrameProps = {
  title: string;
  /** One for each stage. */
  labels: readonly string[];
  stage: number;
  /** The name chosen at each stage passed. */
  selectedSelectorList: readonly string[];
  handleSelectorClick: (stage: number) => void;
  handlePrevStageSet: () => void;
  /** Repeats the load of the stage's rows. */
  loadAgain: () => void;
  handleClose: () => void;
};

type Props = SelectorFrameProps & {
  isLoading: boolean;
  hasFailed: boolean;
  failureText: string;
  /** The stage's rows. */
  children: ReactNode;
};

/** A sheet that leads to its choice in stages: header, breadcrumb, and the rows or what became of them. */
export const SelectorFrame = ({ stage, title, isLoading, hasFailed, children, ...props }: Props) => (
  <View style={styles.sheet}>
    <SelectSheetHeader
      isBackBtn
      isBackBtnActive={stage > 0}
      title={title}
      handleBackBtnClick={props.handlePrevStageSet}
      handleClose={props.handleClose}
    />
    <SelectorBreadcrumb
      stage={stage}
      list={props.labels}
      selectedList={props.selectedSelectorList}
      handleSelectorClick={props.handleSelectorClick}
    />
    {/* During a load the store holds the list of an earlier choice, whose rows must not be tapped. */}
    {isLoading ? (
      <RowsSkeleton />
    ) : (
      <SelectSheetScrollArea>
        <ScrollView key={stage} contentContainerStyle={styles.rows}>
          {children}
          {hasFailed && <LoadFailure text={props.failureText} onRetry={props.loadAgain} />}
          <HomeIndicatorSpace />
        </ScrollView>
      </SelectSheetScrollArea>
    )}
  </View>
);

const styles = StyleSheet.create({
  sheet: { flex: 1 },
  rows: { paddingBottom: 104 },
});

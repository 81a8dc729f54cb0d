import { use, useEffect, useImperativeHandle, useRef, type ReactNode } from 'react';
import { ScrollView, StyleSheet, View, type ViewInstance } from 'react-native';

import { isWeb } from '@/core/config/platformFlags';
import { LoadFailure } from '@/ui/layout/LoadFailure';
import { HomeIndicatorSpace } from '@/ui/modals/HomeIndicatorSpace';
import { ModalBackHandlerContext, useModalTitleId, type ModalBackHandler } from '@/ui/modals/ModalLayer';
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
export function SelectorFrame({ stage, title, isLoading, hasFailed, children, ...props }: Props) {
  const rows = useRowsFocus(stage, isLoading);
  const titleId = useModalTitleId();
  useImperativeHandle<ModalBackHandler, ModalBackHandler>(use(ModalBackHandlerContext), () =>
    stage > 0 ? props.handlePrevStageSet : null,
  );
  return (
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
            <View ref={rows} role="group" aria-labelledby={titleId} tabIndex={-1}>
              {children}
              {hasFailed && <LoadFailure text={props.failureText} onRetry={props.loadAgain} />}
            </View>
            <HomeIndicatorSpace />
          </ScrollView>
        </SelectSheetScrollArea>
      )}
    </View>
  );
}

/** A pressed row goes with its list, and a browser's focus with it. The next list takes that. */
function useRowsFocus(stage: number, isLoading: boolean) {
  const rows = useRef<ViewInstance>(null);
  useEffect(() => {
    // Whoever has gone on with the Tab key, or is on the back button, is somewhere else.
    const isLost = isWeb && !isLoading && document.activeElement === document.body;
    if (isLost) (rows.current as unknown as HTMLElement).focus({ preventScroll: true });
  }, [isLoading, stage]);
  return rows;
}

const styles = StyleSheet.create({
  sheet: { flex: 1 },
  rows: { paddingBottom: 104 },
});

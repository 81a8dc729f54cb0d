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
  /** The names of all stages, for the breadcrumb. */
  labels: readonly string[];
  stage: number;
  /** What the user has chosen at each earlier stage. */
  selectedSelectorList: readonly string[];
  handleSelectorClick: (stage: number) => void;
  handlePrevStageSet: () => void;
  /** Called for the retry button, if the rows of the stage could not be loaded. */
  loadAgain: () => void;
  handleClose: () => void;
};

type Props = SelectorFrameProps & {
  isLoading: boolean;
  hasFailed: boolean;
  failureText: string;
  /** The rows of the current stage. */
  children: ReactNode;
};

/** The layout of a picker with several stages: a header, a breadcrumb with the earlier choices, and the rows. */
export function SelectorFrame({ stage, title, isLoading, hasFailed, children, ...props }: Props) {
  const rows = useFocusOnNewRows(stage, isLoading);
  const titleId = useModalTitleId();
  // The back key returns to the previous stage. At the first stage (null), it closes the modal around the picker.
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
      {/* While the rows load, `children` still shows the rows of an earlier choice. The user must not tap them. */}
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

/** In browsers, moves the focus to the new rows. Returns the ref for the view that contains the rows. */
function useFocusOnNewRows(stage: number, isLoading: boolean) {
  const rows = useRef<ViewInstance>(null);
  useEffect(() => {
    // The focus was on the tapped row, which is gone now. Browsers then focus the body. If another element has the
    // focus, the user has moved it: leave it there.
    const isFocusLost = isWeb && !isLoading && document.activeElement === document.body;
    if (isFocusLost) (rows.current as unknown as HTMLElement).focus({ preventScroll: true });
  }, [isLoading, stage]);
  return rows;
}

const styles = StyleSheet.create({
  sheet: { flex: 1 },
  rows: { paddingBottom: 104 },
});

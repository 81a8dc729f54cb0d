/*
 * Lets the user pick the order of the comments from a sheet. The bar owns only whether the sheet
 * is open. The chosen order belongs to the parent, which passes it in as `sorting` and receives
 * the new choice through `handleSortingSelect`.
 */
import { useState } from 'react';
import { StyleSheet } from 'react-native';

import { Colors } from '@/core/theme';
import { EventButton } from '@/ui/buttons/EventButton';
import { Icon } from '@/ui/icons/Icon';
import { ActionSheet } from '@/ui/modals/ActionSheet';
import { Typography } from '@/ui/text/Typography';

import { COMMENT_SORTING_LIST } from './commentOrder';

/**
 * The choice is passed as the visible label, not as a key of `COMMENT_SORTING_LIST`, so the
 * receiver must compare it with the values of that list.
 */
type SelectionProps = { handleSortingSelect: (label: string) => void };

/** The sheet in which the user selects the order of the comments. */
function CommentSortSheet(props: SelectionProps & { isShow: boolean; handleClose: () => void }) {
  const { isShow, handleClose, handleSortingSelect } = props;
  // The rows follow the property order of the list and include the current order. Selecting that
  // one again still calls the handler.
  const rows = Object.values(COMMENT_SORTING_LIST).map((label) => ({
    label,
    onPress() {
      // A tap on a row has to close the sheet itself, since `isShow` changes only through
      // `handleClose`.
      handleClose();
      handleSortingSelect(label);
    },
  }));
  return <ActionSheet isShow={isShow} itemList={rows} handleClose={handleClose} />;
}

/** Shows the order of the comments. A tap opens a sheet with the other orders. */
export function CommentSortBar({ sorting, handleSortingSelect }: SelectionProps & { sorting: string }) {
  const [isSheetShown, setIsSheetShown] = useState(false);
  return (
    <>
      <EventButton
        aria-label={`댓글 정렬: ${sorting}`}
        style={styles.bar}
        onPress={() => setIsSheetShown(true)}
      >
        <Typography.L12 color={Colors.base.grey800}>{sorting}</Typography.L12>
        <Icon name="arrow_down" size={14} color={Colors.base.grey800} />
      </EventButton>
      <CommentSortSheet
        isShow={isSheetShown}
        handleClose={() => setIsSheetShown(false)}
        handleSortingSelect={handleSortingSelect}
      />
    </>
  );
}

const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 2,
    height: 36,
    paddingHorizontal: 20,
    borderBottomWidth: 1,
    borderBottomColor: Colors.base.grey200,
    backgroundColor: Colors.base.white,
  },
});

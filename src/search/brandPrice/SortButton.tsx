/*
 * Shows the current sort order on a small button and offers the others as radio rows in a bottom
 * sheet. The order itself is not kept here: it comes in as `sort`, and a tap on a row hands the
 * new name to `onSort`. The red name and the check picture therefore move only when the parent
 * passes the new `sort` back.
 */
import { useRef } from 'react';
import { StyleSheet, View } from 'react-native';

import { DEFAULT_IMAGE_URL } from '@/core/config/constants';
import { Colors } from '@/core/theme';
import { EventButton } from '@/ui/buttons/EventButton';
import { hitSlop10 } from '@/ui/buttons/hitSlop';
import { Icon } from '@/ui/icons/Icon';
import { BottomSheet, type BottomSheetHandle } from '@/ui/modals/BottomSheet';
import { CachedImage } from '@/ui/pictures/images';
import { Typography } from '@/ui/text/Typography';

import { SORT_NAMES, type SortName } from './modelFilters';
import { OptionRow } from './OptionRow';

const CHECK = { uri: `${DEFAULT_IMAGE_URL}v7/search/check.png` };

/** Shows the sort order of the models. A tap opens a sheet with all orders. */
export function SortButton({ sort, onSort }: { sort: SortName; onSort: (name: SortName) => void }) {
  // The sheet is opened and closed through this handle, so this component keeps no state for it.
  // The handle is null while the sheet is not mounted, hence the `?.` in the calls.
  const sheet = useRef<BottomSheetHandle>(null);

  // A tap on the row that is already selected also calls `onSort`, with the same name, and closes
  // the sheet.
  function selectOrder(name: SortName): void {
    onSort(name);
    sheet.current?.close();
  }

  // The rows follow `SORT_NAMES`, so a new entry in `SORT_KEYS` appears here without a change.
  return (
    <>
      <EventButton
        aria-label={`정렬: ${sort}`}
        hitSlop={hitSlop10}
        style={styles.button}
        onPress={() => sheet.current?.open()}
      >
        <Typography.L12 color={Colors.base.grey600}>{sort}</Typography.L12>
        <Icon name="arrow_down" size={14} color={Colors.base.grey600} />
      </EventButton>
      <BottomSheet
        ref={sheet}
        accessibilityLabel="정렬"
        contents={() => (
          <View role="radiogroup" aria-label="정렬" style={styles.options}>
            {SORT_NAMES.map((name, index) => (
              <OptionRow
                key={name}
                role="radio"
                name={name}
                isSelected={name === sort}
                isFirst={index === 0}
                onPress={() => selectOrder(name)}
              >
                {name === sort && <CachedImage source={CHECK} resizeMode="contain" style={styles.check} />}
              </OptionRow>
            ))}
          </View>
        )}
      />
    </>
  );
}

const styles = StyleSheet.create({
  button: { height: 24, flexDirection: 'row', alignItems: 'center', gap: 2 },
  options: { width: '100%', marginTop: 20 },
  check: { width: 15, height: 10 },
});

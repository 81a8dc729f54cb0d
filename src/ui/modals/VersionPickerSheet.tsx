/*
 * Renders a bottom sheet that lists texts as rows and reports the pressed text to the parent. It
 * keeps no state of its own: the parent decides whether the sheet is shown and which text is
 * selected. A press on a row calls only `handleVersionItemPress`, so the parent has to set
 * `isShow` to false if the choice should also close the sheet.
 */
import { Fragment } from 'react';
import { ScrollView, StyleSheet } from 'react-native';

import { Colors } from '@/core/theme';
import { Icon } from '@/ui/icons/Icon';
import { SectionDivider } from '@/ui/layout/SectionDivider';
import { Typography } from '@/ui/text/Typography';

import { BottomPopup } from './BottomPopup';
import { HomeIndicatorSpace } from './HomeIndicatorSpace';
import { SelectListItem, SelectSheetHeader } from './selectSheetParts';

type Props = {
  headerTitle: string;
  /**
   * Each text is also the React key of its row, so the list must not contain duplicates.
   */
  versionList: string[];
  /** The entry of `versionList` that is selected now. */
  isSelectedVersion: string;
  isShow: boolean;
  handleModalClose: () => void;
  handleVersionItemPress: (version: string) => void;
};

/** A sheet with a list of texts, from which the user picks one. The texts can be anything, not only versions. */
export function VersionPickerSheet({
  headerTitle,
  versionList,
  isSelectedVersion,
  isShow,
  handleModalClose,
  handleVersionItemPress,
}: Props) {
  return (
    <BottomPopup isHeightAuto isShow={isShow} handleClose={handleModalClose}>
      <SelectSheetHeader title={headerTitle} handleClose={handleModalClose} />
      <ScrollView style={styles.list} bounces={false}>
        {versionList.map((version) => {
          // The comparison is by exact text. A selected text that isn't in the list marks no row.
          const isSelected = version === isSelectedVersion;
          return (
            <Fragment key={version}>
              <SectionDivider height={1} fillColor={Colors.base.grey250} />
              <SelectListItem isSelected={isSelected} handleListClick={() => handleVersionItemPress(version)}>
                <Typography.P14 isBold color={isSelected ? Colors.primary.red_kavrin : undefined}>
                  {version}
                </Typography.P14>
                {isSelected && (
                  <Icon
                    name="check"
                    size={20}
                    color={Colors.primary.red_kavrin}
                    accessibilityLabel="선택됨"
                  />
                )}
              </SelectListItem>
            </Fragment>
          );
        })}
        <HomeIndicatorSpace />
      </ScrollView>
    </BottomPopup>
  );
}

/**
 * A `ScrollView` grows by default. Without growth, a short list takes only the height of its rows.
 */
const styles = StyleSheet.create({
  list: { flexGrow: 0 },
});

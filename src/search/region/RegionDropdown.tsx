import { StyleSheet, View } from 'react-native';

import type { RegionSelection } from '@/cars/types';
import { Colors } from '@/core/theme';
import { EventButton } from '@/ui/buttons/EventButton';
import { Icon } from '@/ui/icons/Icon';
import { Typography } from '@/ui/text/Typography';

import { FilterSectionTitle, type FilterSectionTitleProps } from '../FilterSectionTitle';

export const REGION_TITLE = '등록 기준지';

type Props = FilterSectionTitleProps & { dropdownName: string; handleDropdownPress: () => void };

/** Returns a region as one text, such as "경기 수원시". */
export const getRegionLabel = ({ city = '', division = '' }: RegionSelection = {}) => `${city} ${division}`;

/** A button that shows the selected region, with a title above it. The caller opens the list of regions. */
export function RegionDropdown({ dropdownName, handleDropdownPress, ...title }: Props) {
  return (
    <View>
      <FilterSectionTitle {...title} />
      <EventButton style={styles.box} onPress={handleDropdownPress}>
        <Typography.L14 isBold>{dropdownName}</Typography.L14>
        <Icon name="arrow_down" size={18} color={Colors.base.grey700} />
      </EventButton>
    </View>
  );
}

const styles = StyleSheet.create({
  box: {
    height: 42,
    marginTop: 16,
    paddingHorizontal: 14,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    borderRadius: 6,
    backgroundColor: Colors.base.grey100,
  },
});

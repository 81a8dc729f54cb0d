/*
 * Renders cars as rows of a fixed height and leads from a row to the prices of the brand. The
 * caller supplies the cars, the view for an empty list and `onSelect`, which lets it react to a
 * choice before the navigation. The bottom padding follows the keyboard, so that the last rows can
 * be scrolled above it.
 */
import type { ReactElement } from 'react';
import { Keyboard, StyleSheet } from 'react-native';

import { navigate } from '@/core/navigation/navigation';
import { BRAND_PRICE_MAIN } from '@/core/navigation/routeNames';
import { Colors } from '@/core/theme';
import { EventButton } from '@/ui/buttons/EventButton';
import { useKeyboardOverlap } from '@/ui/keyboard/keyboard';
import { useIsNarrow } from '@/ui/layout/useIsNarrow';
import { PagedList } from '@/ui/lists/PagedList';
import { CachedImage } from '@/ui/pictures/images';
import { Typography } from '@/ui/text/Typography';

import type { AutocompleteCar } from './types';

/**
 * Used for the row style and for `getItemLayout`, which must agree, or the list would compute
 * wrong scroll positions. The row at index 4 starts at 4 * 75 = 300. The bottom border is part of
 * the height.
 */
const ITEM_HEIGHT = 75;

type SelectProps = {
  /** Runs before the prices of the selected car open. */
  onSelect: (car: AutocompleteCar) => void;
};

/** A list of cars from the keyword search. A tap on a car opens the prices of its brand. */
export function KeywordCarList({
  list,
  emptyView,
  onSelect,
}: SelectProps & { list: AutocompleteCar[]; emptyView?: ReactElement }) {
  return (
    <PagedList
      data={list}
      // The search history can contain the same model year twice, so the key also needs the index.
      keyExtractor={({ id_carmodel_year }, index) => `${id_carmodel_year} ${index}`}
      getItemLayout={(_, index) => ({ length: ITEM_HEIGHT, offset: ITEM_HEIGHT * index, index })}
      renderItem={({ item }) => <KeywordCarItem car={item} onSelect={onSelect} />}
      ListEmptyComponent={emptyView}
      contentContainerStyle={{ paddingBottom: useKeyboardOverlap() }}
    />
  );
}

function KeywordCarItem({ car, onSelect }: SelectProps & { car: AutocompleteCar }) {
  // On narrow screens the picture shrinks from 82 to 50 in width but keeps its height, and the
  // name may wrap to four lines instead of one.
  const isNarrow = useIsNarrow();

  function openBrandPrices(): void {
    Keyboard.dismiss();
    onSelect(car);
    // The header shows the part of the name before the first space, so "A B C" gives "A". A car
    // without a name gives undefined. The model and year IDs tell the opened screen which car to
    // focus.
    navigate(BRAND_PRICE_MAIN, {
      idCarBrand: car.id_carbrand,
      headerName: car.name?.split(' ')[0],
      focusModelId: car.id_carmodel,
      focusModelYearId: car.id_carmodel_year,
      isEv: false,
      from: 'keyword_search',
    });
  }

  return (
    <EventButton style={styles.row} onPress={openBrandPrices}>
      <CachedImage
        source={{ uri: car.image_url }}
        resizeMode="contain"
        style={[styles.picture, isNarrow && styles.smallPicture]}
      />
      <Typography.L14 numberOfLines={isNarrow ? 4 : 1} style={styles.name}>
        {car.name}
      </Typography.L14>
    </EventButton>
  );
}

const styles = StyleSheet.create({
  row: {
    height: ITEM_HEIGHT,
    marginHorizontal: 20,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 16,
    borderBottomWidth: 1,
    borderBottomColor: Colors.base.grey200,
  },
  picture: { width: 82, height: 50 },
  smallPicture: { width: 50 },
  name: { flex: 1 },
});

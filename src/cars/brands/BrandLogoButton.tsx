import { Platform, StyleSheet, View } from 'react-native';

import { sendLogEvent } from '@/core/analytics/eventLog';
import { useRouteParams } from '@/core/navigation/useRouteParams';
import { Colors } from '@/core/theme';
import { EventButton } from '@/ui/buttons/EventButton';
import { Skeleton } from '@/ui/layout/Placeholders';
import { useColumnCount } from '@/ui/layout/useIsNarrow';
import { useScreenSize } from '@/ui/layout/useScreenSize';
import { CachedImage } from '@/ui/pictures/images';
import { Typography } from '@/ui/text/Typography';

import type { BrandId } from './types';

const BUTTONS_PER_ROW = 5;

type Props<Id extends BrandId> = {
  /** The position of the button in its grid, starting at 0. */
  idx: number;
  carBrandId: Id;
  /** How many buttons a row of the grid has. */
  breakItemNum?: number;
  uri: string | undefined;
  name: string;
  selectedList?: readonly BrandId[];
  backgroundColor?: string;
  handleButtonPress: (carBrandId: Id) => void;
  /** The title of the grid. It decides which analytics event a tap sends. */
  title?: string;
};

/** Returns the width and the margins of a button, so that each row of the grid fills the width of the screen. */
function useGridButtonStyle(idx: number, buttonsPerRow: number) {
  const screen = useScreenSize();
  const columnCount = useColumnCount(buttonsPerRow);
  // Android rounds widths up. Without the extra point, the last button of a row would move to the next row.
  const sideMargins = Platform.OS === 'android' ? 41 : 40;
  const gapCount = columnCount - 1;
  const isFirstInRow = idx % columnCount === 0;
  const isLastInRow = (idx + 1) % columnCount === 0;
  return {
    width: (screen.width - sideMargins - 6 * gapCount) / columnCount,
    marginLeft: isFirstInRow ? 0 : 2.5,
    marginRight: isLastInRow ? 0 : 2.5,
  };
}

/** Grey shapes in place of a logo and a name, while brands load. */
export const LogoSkeleton = () => (
  <>
    <View style={styles.logo}>
      <Skeleton width={40} height={26} />
    </View>
    <Skeleton width={32} height={12} />
  </>
);

export const BrandSkeleton = ({ idx }: { idx: number }) => (
  <View style={[styles.button, useGridButtonStyle(idx, BUTTONS_PER_ROW)]}>
    <LogoSkeleton />
  </View>
);

/** A button with the logo and the name of a brand. Without a name, it is an empty space in the grid. */
export function BrandLogoButton<Id extends BrandId>({
  idx,
  carBrandId,
  breakItemNum = BUTTONS_PER_ROW,
  uri,
  name,
  selectedList,
  backgroundColor,
  handleButtonPress,
  title = '',
}: Props<Id>) {
  const { from } = useRouteParams();
  const cellStyle = useGridButtonStyle(idx, breakItemNum);
  const isSelected = selectedList?.includes(carBrandId);

  function handlePress(): void {
    handleButtonPress(carBrandId);
    const braze = { created: new Date().toISOString(), brand: name, brandId: carBrandId };
    // The title of the grid with the recently viewed brands contains "최근" (recent).
    const isInRecentBrands = title.includes('최근');
    if (isInRecentBrands) {
      sendLogEvent(
        { airbridge: 'search_brand_search_popular_brand_click', braze: 'search_brand_click' },
        { airbridge: { action: `${title} 0${idx + 1}`, brand: name }, braze },
      );
    } else {
      sendLogEvent(
        { airbridge: 'search_brand_search_brand_click', braze: 'search_brand_click' },
        { airbridge: { action: '브랜드 클릭', brand: name, from }, braze: { ...braze, from } },
      );
    }
  }

  const buttonStyle = [
    styles.button,
    cellStyle,
    { backgroundColor: isSelected ? 'rgba(239, 51, 51, 0.15)' : backgroundColor || 'transparent' },
  ];
  if (!name) return <View style={buttonStyle} />;
  return (
    <EventButton aria-pressed={isSelected} style={buttonStyle} onPress={handlePress}>
      {Boolean(uri) && <CachedImage source={{ uri }} resizeMode="contain" style={styles.logo} />}
      <Typography.L11
        numberOfLines={2}
        color={isSelected ? Colors.primary.red_kavrin : Colors.base.grey900}
        style={styles.name}
      >
        {name}
      </Typography.L11>
    </EventButton>
  );
}

const styles = StyleSheet.create({
  button: {
    flexShrink: 1, // The width fits a grid with side margins of 20 points. If they are wider, the buttons shrink.
    height: 72,
    marginBottom: 8,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 4,
  },
  logo: { width: 40, height: 26, marginBottom: 10 },
  name: { maxWidth: '100%', textAlign: 'center' },
});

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

const IN_A_ROW = 5;

type Props<Id extends BrandId> = {
  /** Its place in the grid, from 0. */
  idx: number;
  carBrandId: Id;
  /** Buttons in a row. */
  breakItemNum?: number;
  uri: string | undefined;
  name: string;
  selectedList?: readonly BrandId[];
  backgroundColor?: string;
  handleButtonPress: (carBrandId: Id) => void;
  /** The title of its grid, which chooses the event that a tap sends. */
  title?: string;
};

function usePlace(idx: number, breakItemNum: number) {
  const screen = useScreenSize();
  const perRow = useColumnCount(breakItemNum);
  // Android rounds widths up, which would push a row's last button into the next row.
  const sideMargins = Platform.OS === 'android' ? 41 : 40;
  return {
    width: (screen.width - sideMargins - 6 * (perRow - 1)) / perRow,
    marginLeft: idx % perRow === 0 ? 0 : 2.5,
    marginRight: (idx + 1) % perRow === 0 ? 0 : 2.5,
  };
}

/** The shape of a logo with its name, while brands load. */
export const LogoSkeleton = () => (
  <>
    <View style={styles.logo}>
      <Skeleton width={40} height={26} />
    </View>
    <Skeleton width={32} height={12} />
  </>
);

export const LoadingBrand = ({ idx }: { idx: number }) => (
  <View style={[styles.button, usePlace(idx, IN_A_ROW)]}>
    <LogoSkeleton />
  </View>
);

/** A brand's logo over its name. Without a name it only keeps a place in the row. */
export function BrandLogoButton<Id extends BrandId>({
  idx,
  carBrandId,
  breakItemNum = IN_A_ROW,
  uri,
  name,
  selectedList,
  backgroundColor,
  handleButtonPress,
  title = '',
}: Props<Id>) {
  const { from } = useRouteParams();
  const place = usePlace(idx, breakItemNum);
  const isSelected = selectedList?.includes(carBrandId);

  function press(): void {
    handleButtonPress(carBrandId);
    const braze = { created: new Date().toISOString(), brand: name, brandId: carBrandId };
    if (title.includes('최근')) {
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

  const box = [
    styles.button,
    place,
    { backgroundColor: isSelected ? 'rgba(239, 51, 51, 0.15)' : backgroundColor || 'transparent' },
  ];
  if (!name) return <View style={box} />;
  return (
    <EventButton aria-pressed={isSelected} style={box} onPress={press}>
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
    flexShrink: 1, // For a row that has wider margins than the page.
    height: 72,
    marginBottom: 8,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 4,
  },
  logo: { width: 40, height: 26, marginBottom: 10 },
  name: { maxWidth: '100%', textAlign: 'center' },
});

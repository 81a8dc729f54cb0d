import { Platform, StyleSheet, View } from 'react-native';

import { LogoSkeleton } from '@/cars/brands/BrandLogoButton';
import { useFetchSpecialCarBrands } from '@/cars/brands/brandQueries';
import { airbridgeEvent } from '@/core/analytics/eventLog';
import { getHost } from '@/core/config/environment';
import { navigate } from '@/core/navigation/navigation';
import { WEB } from '@/core/navigation/routeNames';
import { Colors } from '@/core/theme';
import { EventButton } from '@/ui/buttons/EventButton';
import { useColumnCount } from '@/ui/layout/useIsNarrow';
import { useScreenSize } from '@/ui/layout/useScreenSize';
import { CachedImage } from '@/ui/pictures/images';
import { Typography } from '@/ui/text/Typography';

const GAP = 10;
/** On a narrower phone, a row has only four brands, because their names need more width. */
const MIN_WIDTH_FOR_FIVE_BRANDS = 360;

/** The brands of special vehicles. Each brand links to its page. */
export function SpecialCarBrandGrid() {
  const brands = useFetchSpecialCarBrands();
  // The two margins are 40 points together. Android may round the widths of the brands up. So one more point stays free
  // there, or the last brand would not fit into its row.
  const sideMargins = Platform.OS === 'android' ? 41 : 40;
  const screen = useScreenSize();
  const brandsPerRow = useColumnCount(screen.width < MIN_WIDTH_FOR_FIVE_BRANDS ? 4 : 5);
  const width = (screen.width - sideMargins - (brandsPerRow - 1) * GAP) / brandsPerRow;

  return (
    <View style={styles.section}>
      <Typography.H20 role="heading">특장차 브랜드</Typography.H20>
      <View style={styles.grid}>
        {!brands &&
          Array.from({ length: brandsPerRow }, (_, index) => (
            <View key={index} style={[styles.tile, { width }]}>
              <LogoSkeleton />
            </View>
          ))}
        {brands?.map(({ id, name, logoUrl }) => (
          <EventButton
            key={id}
            events={[airbridgeEvent('search_brand_search_brand_click', { brand: name, brandId: id })]}
            style={[styles.tile, { width }]}
            onPress={() =>
              navigate(WEB, {
                title: name,
                url: `${getHost()}/ads/special-car/brand/${id}`,
                from: 'brand_search',
              })
            }
          >
            <CachedImage source={{ uri: logoUrl }} resizeMode="contain" style={styles.logo} />
            <Typography.L11 numberOfLines={2} color={Colors.base.grey900} style={styles.name}>
              {name}
            </Typography.L11>
          </EventButton>
        ))}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  // The last brand of a row also has a gap on its right side. So the right margin is smaller by this gap.
  section: { marginLeft: 20, marginRight: 20 - GAP, marginBottom: 40 },
  grid: { flexDirection: 'row', flexWrap: 'wrap', marginTop: 30, rowGap: 8 },
  tile: { height: 72, marginRight: GAP, alignItems: 'center', justifyContent: 'center' },
  logo: { width: 40, height: 26, marginBottom: 10 },
  name: { maxWidth: '100%', textAlign: 'center' },
});

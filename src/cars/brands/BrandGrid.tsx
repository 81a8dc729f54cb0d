import { memo } from 'react';
import { StyleSheet, View } from 'react-native';

import { Typography } from '@/ui/text/Typography';

import { BrandLogoButton, BrandSkeleton } from './BrandLogoButton';
import type { RecentBrand } from './types';

type Props = {
  title: string;
  brandList: readonly RecentBrand[] | null | undefined;
  selectedList: readonly number[];
  /** Must not read props or state that change: a new function alone doesn't render the grid again. */
  handleButtonPress: (carBrandId: number) => void;
  /** If set, the grid shows this many grey shapes in place of the brands. Use it while the brands load. */
  loadingCount?: number;
};

const GridSkeleton = ({ count }: { count: number }) => (
  <View accessible role="progressbar" aria-label="불러오는 중" style={styles.grid}>
    {Array.from({ length: count }, (_, idx) => (
      <BrandSkeleton key={idx} idx={idx} />
    ))}
  </View>
);

const BrandLogoWrapGrid = ({ brandList, ...shared }: Props) => (
  <View style={styles.grid}>
    {brandList?.map(({ id_carbrand, logo, brand }, index) => (
      <BrandLogoButton
        {...shared}
        key={id_carbrand}
        idx={index}
        carBrandId={id_carbrand}
        uri={logo}
        name={brand}
      />
    ))}
  </View>
);

/** A titled grid of brands. */
export const BrandGrid = memo(
  function BrandGrid(props: Props) {
    return (
      <View>
        <Typography.H20 role="heading" style={styles.title}>
          {props.title}
        </Typography.H20>
        {props.loadingCount ? <GridSkeleton count={props.loadingCount} /> : <BrandLogoWrapGrid {...props} />}
      </View>
    );
  },
  // Renders again only if one of these props has changed. A new `handleButtonPress` is ignored.
  (previous, next) =>
    previous.brandList === next.brandList &&
    previous.loadingCount === next.loadingCount &&
    previous.selectedList === next.selectedList,
);

const styles = StyleSheet.create({
  title: { marginBottom: 30 },
  grid: { flexDirection: 'row', flexWrap: 'wrap' },
});

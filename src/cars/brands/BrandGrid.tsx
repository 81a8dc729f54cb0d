import { memo } from 'react';
import { StyleSheet, View } from 'react-native';

import { Typography } from '@/ui/text/Typography';

import { BrandLogoButton, LoadingBrand } from './BrandLogoButton';
import type { RecentBrand } from './types';

type Props = {
  title: string;
  brandList: readonly RecentBrand[] | null | undefined;
  selectedList: readonly number[];
  handleButtonPress: (carBrandId: number) => void;
  /** While the list loads: how many shapes stand in for it. */
  loadingCount?: number;
};

const LoadingGrid = ({ count }: { count: number }) => (
  <View accessible role="progressbar" aria-label="불러오는 중" style={styles.grid}>
    {Array.from({ length: count }, (_, idx) => (
      <LoadingBrand key={idx} idx={idx} />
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

/** Renders again only for other brands or a new `selectedList`: a new handler takes effect with the next of these. */
export const BrandGrid = memo(
  function BrandGrid(props: Props) {
    return (
      <View>
        <Typography.H20 role="heading" style={styles.title}>
          {props.title}
        </Typography.H20>
        {props.loadingCount ? <LoadingGrid count={props.loadingCount} /> : <BrandLogoWrapGrid {...props} />}
      </View>
    );
  },
  (before, now) =>
    before.brandList === now.brandList &&
    before.loadingCount === now.loadingCount &&
    before.selectedList === now.selectedList,
);

const styles = StyleSheet.create({
  title: { marginBottom: 30 },
  grid: { flexDirection: 'row', flexWrap: 'wrap' },
});

import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { Colors } from '@/core/theme';

import { BrandList } from './BrandList';

const BrandListScreenTemplate = ({ children }: { children: ReactNode }) => (
  <View style={styles.screen}>{children}</View>
);

export default function BrandListContainer() {
  return (
    <BrandListScreenTemplate>
      <BrandList isShowAll={false} />
    </BrandListScreenTemplate>
  );
}

const styles = StyleSheet.create({ screen: { flex: 1, padding: 30, backgroundColor: Colors.base.white } });

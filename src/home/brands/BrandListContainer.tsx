import type { ReactNode } from 'react';
import { StyleSheet } from 'react-native';
import { SafeAreaView } from 'react-native-safe-area-context';

import { Colors } from '@/core/theme';

import { BrandList } from './BrandList';

const BrandListScreenTemplate = ({ children }: { children: ReactNode }) => (
  <SafeAreaView edges={['top']} style={styles.screen}>
    {children}
  </SafeAreaView>
);

export default function BrandListContainer() {
  return (
    <BrandListScreenTemplate>
      <BrandList />
    </BrandListScreenTemplate>
  );
}

const styles = StyleSheet.create({ screen: { flex: 1, padding: 30, backgroundColor: Colors.base.white } });

/*
 * Fills the screen for a car whose price is missing, with a header, a notice and a button for a
 * consultation. The header and the notice scroll, while the button is outside the scroll view and
 * stays at the bottom. Nothing is read from the calculator's state: `car` alone feeds the header
 * and the button.
 */
import { ScrollView, StyleSheet, View } from 'react-native';

import { Colors } from '@/core/theme';
import { SectionDivider } from '@/ui/layout/SectionDivider';
import { Typography } from '@/ui/text/Typography';

import { CarConsultationButton } from './bottomButtons';
import { EstimateCarHeader } from './EstimateCarHeader';
import type { CalculatorCarBasicInfo } from './types';

/** Shown instead of the estimate if the car has no price yet. The user can still ask for a consultation. */
export const UnpricedCar = ({ car }: { car: CalculatorCarBasicInfo }) => (
  <View style={styles.screen}>
    <ScrollView contentContainerStyle={styles.page}>
      <EstimateCarHeader car={car} />
      <SectionDivider />
      <View style={styles.notice}>
        <Typography.H16 style={styles.text}>아직 가격이 정해지지 않은 차량입니다.</Typography.H16>
        <Typography.P14 color={Colors.base.grey600} style={styles.text}>
          가격이 나오면 견적을 계산할 수 있습니다.
        </Typography.P14>
      </View>
    </ScrollView>
    <CarConsultationButton car={car} />
  </View>
);

/**
 * `page` and `notice` both need `flexGrow`: the first stretches the content to the height of the
 * scroll view, the second takes what the header leaves, so that the text is centred there.
 */
const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: Colors.base.white },
  page: { flexGrow: 1, gap: 30 },
  notice: { flexGrow: 1, justifyContent: 'center', gap: 8, paddingHorizontal: 20, paddingBottom: 80 },
  text: { textAlign: 'center' },
});

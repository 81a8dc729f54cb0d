import { useState, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { colorTheme } from '@/core/theme';
import { useMountedRef } from '@/core/useMountedRef';
import { FullWidthButton } from '@/ui/buttons/FullWidthButton';
import { useLoadingOverlay } from '@/ui/overlays/screenLoading';
import { Toast } from '@/ui/overlays/Toast';

import { CALCULATOR_BUY_TYPES, type CalculatorBuyType, type FinancedBuyType } from '../buyTypeTables';
import { PurchaseConditions } from '../conditions/PurchaseConditions';
import type { CalculatorCarBasicInfo } from '../types';
import { calculateLabelOf } from './calculateEstimate';

/** All tabs stay mounted and keep their results. Each shows its content only while the two are equal. */
export type TabPlace = { activeTabIndex: number; idx: number };

export type TabProps = TabPlace & {
  carData: CalculatorCarBasicInfo;
  /** Asks the screen to bring the result into view. */
  onPress: (buyType: CalculatorBuyType) => void;
};

export const CARD_BLUE = colorTheme.extendedBlue.blue400;

export const TabBody = ({ children }: { children: ReactNode }) => <View style={styles.body}>{children}</View>;

type FormProps = { buyType: FinancedBuyType; onCalculate: () => Promise<void>; children: ReactNode };

/** The conditions, the button and the result under it. */
export const CalculationForm = ({ buyType, onCalculate, children }: FormProps) => (
  <TabBody>
    <PurchaseConditions buyType={buyType} />
    <CalculateButton
      title={calculateLabelOf(buyType)}
      color={buyType === CALCULATOR_BUY_TYPES.ADINSTALLMENT ? CARD_BLUE : undefined}
      onPress={onCalculate}
    />
    {children}
  </TabBody>
);

type ButtonProps = { title: string; color?: string; onPress: () => Promise<void> };

/** Covers the screen until the calculation has ended, and tells when it has failed. */
export function CalculateButton({ title, color, onPress }: ButtonProps) {
  const [isWaiting, setWaiting] = useState(false);
  const isMounted = useMountedRef();
  useLoadingOverlay(isWaiting);

  function press(): void {
    setWaiting(true);
    void onPress()
      .catch(() => isMounted.current && Toast.show('에러가 발생했습니다'))
      .finally(() => setWaiting(false));
  }

  return (
    <View style={styles.button}>
      <FullWidthButton text={title} backgroundColor={color} onPress={press} />
    </View>
  );
}

const styles = StyleSheet.create({
  body: { paddingHorizontal: 20, paddingVertical: 30 },
  button: { marginTop: 30 },
});

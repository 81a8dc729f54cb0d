import { useState, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { colorTheme } from '@/core/theme';
import { useMountedRef } from '@/core/useMountedRef';
import { FullWidthButton } from '@/ui/buttons/FullWidthButton';
import { Toast } from '@/ui/overlays/Toast';
import { useLoadingOverlay } from '@/ui/overlays/useLoadingOverlay';

import { CALCULATOR_BUY_TYPES, type CalculatorBuyType, type FinancedBuyType } from '../buyTypeTables';
import { PurchaseConditions } from '../conditions/PurchaseConditions';
import type { CalculatorCarBasicInfo } from '../types';
import { getCalculateButtonLabel } from './fetchEstimate';

/** `idx` is the index of this tab. While another tab is active, this one renders nothing, but keeps its state. */
export type TabPosition = { activeTabIndex: number; idx: number };

export type TabProps = TabPosition & {
  carData: CalculatorCarBasicInfo;
  /** Called after each calculation. The screen scrolls to the result. */
  onPress: (buyType: CalculatorBuyType) => void;
};

export const CARD_BLUE = colorTheme.extendedBlue.blue400;

export const TabBody = ({ children }: { children: ReactNode }) => <View style={styles.body}>{children}</View>;

type FormProps = { buyType: FinancedBuyType; onCalculate: () => Promise<void>; children: ReactNode };

/** The content of a tab: the conditions, the button that calculates, and the result as `children`. */
export const CalculationForm = ({ buyType, onCalculate, children }: FormProps) => (
  <TabBody>
    <PurchaseConditions buyType={buyType} />
    <CalculateButton
      title={getCalculateButtonLabel(buyType)}
      color={buyType === CALCULATOR_BUY_TYPES.ADINSTALLMENT ? CARD_BLUE : undefined}
      onPress={onCalculate}
    />
    {children}
  </TabBody>
);

type ButtonProps = { title: string; color?: string; onPress: () => Promise<void> };

/** Starts a calculation. A loading overlay covers the screen until it ends, and a toast reports a failure. */
export function CalculateButton({ title, color, onPress }: ButtonProps) {
  const [isCalculating, setIsCalculating] = useState(false);
  const isMounted = useMountedRef();
  useLoadingOverlay(isCalculating);

  function handlePress(): void {
    setIsCalculating(true);
    void onPress()
      .catch(() => {
        if (isMounted.current) Toast.show('에러가 발생했습니다');
      })
      .finally(() => setIsCalculating(false));
  }

  return (
    <View style={styles.button}>
      <FullWidthButton text={title} backgroundColor={color} onPress={handlePress} />
    </View>
  );
}

const styles = StyleSheet.create({
  body: { paddingHorizontal: 20, paddingVertical: 30 },
  button: { marginTop: 30 },
});

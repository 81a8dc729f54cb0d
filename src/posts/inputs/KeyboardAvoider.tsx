import type { ReactNode } from 'react';
import { KeyboardAvoidingView, Platform, View, type KeyboardAvoidingViewProps } from 'react-native';

type Props = Pick<KeyboardAvoidingViewProps, 'behavior' | 'style'> & {
  verticalOffset?: number;
  children: ReactNode;
};

/** Only iOS lays its keyboard over the screen. Android and browsers make room by themselves. */
export function KeyboardAvoider({ behavior, verticalOffset = 100, style, children }: Props) {
  if (Platform.OS !== 'ios') return <View style={style}>{children}</View>;
  return (
    <KeyboardAvoidingView behavior={behavior} keyboardVerticalOffset={verticalOffset} style={style}>
      {children}
    </KeyboardAvoidingView>
  );
}

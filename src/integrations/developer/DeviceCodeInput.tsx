import { useImperativeHandle, useState, type Ref } from 'react';
import { StyleSheet, TextInput } from 'react-native';

import { Colors, FontFamily } from '@/core/theme';

export type DeviceCodeHandle = { getCode(): string };

/** The input of a hidden dialog for developers. The dialog reads the typed code with the `getCode` of the ref. */
export function DeviceCodeInput({ ref }: { ref?: Ref<DeviceCodeHandle> }) {
  const [code, setCode] = useState('');
  useImperativeHandle(ref, () => ({ getCode: () => code }), [code]);
  return (
    <TextInput
      value={code}
      onChangeText={setCode}
      maxLength={10}
      placeholder="코드를 입력해주세요"
      placeholderTextColor={Colors.base.grey400}
      aria-label="코드"
      allowFontScaling={false}
      style={styles.input}
    />
  );
}

const styles = StyleSheet.create({
  input: {
    paddingVertical: 15,
    fontFamily: FontFamily.regular,
    fontSize: 14,
    lineHeight: 18,
    color: Colors.base.black,
  },
});

import { StyleSheet } from 'react-native';

import { BareInput } from './BareInput';
import { FieldRow } from './FieldRow';
import { useFieldText, type FieldProps } from './useFieldText';

type Props = FieldProps & { title: string; placeholder?: string; maxLength?: number; isNumberPad?: boolean };

export function TitleInput({ title, placeholder, maxLength = 100, isNumberPad = false, ...field }: Props) {
  const [text, setText] = useFieldText(field, 'nonEmpty');
  return (
    <FieldRow title={title}>
      <BareInput
        accessibilityLabel={title}
        keyboardType={isNumberPad ? 'number-pad' : 'default'}
        maxLength={maxLength}
        placeholder={placeholder}
        style={styles.input}
        value={text}
        onChangeText={setText}
      />
    </FieldRow>
  );
}

const styles = StyleSheet.create({ input: { height: '100%' } });

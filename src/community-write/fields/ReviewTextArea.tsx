import { StyleSheet, View } from 'react-native';

import { Colors } from '@/core/theme';
import { BareInput } from '@/posts/inputs/BareInput';
import { useFieldText, type FieldProps } from '@/posts/inputs/useFieldText';
import { Typography } from '@/ui/text/Typography';

import { getReviewLength, MIN_OWNER_REVIEW_LENGTH } from '../rules/reviews';

type Props = FieldProps & { label: string; placeholder: string; isHasMin?: boolean };

export function ReviewTextArea({ label, placeholder, isHasMin = false, ...field }: Props) {
  const [text, setText] = useFieldText(field, 'nonEmpty');
  return (
    <View style={styles.box}>
      <BareInput
        accessibilityLabel={label}
        multiline
        placeholder={placeholder}
        style={styles.input}
        value={text}
        onChangeText={setText}
      />
      {isHasMin && (
        <Typography.L12 color={Colors.base.grey500} style={styles.counter}>
          {`(${getReviewLength(field.value)}/최소 ${MIN_OWNER_REVIEW_LENGTH}자)`}
        </Typography.L12>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  box: {
    height: 129,
    marginTop: 14,
    paddingVertical: 10,
    paddingHorizontal: 14,
    borderWidth: 1,
    borderColor: Colors.base.grey300,
    borderRadius: 4,
  },
  input: { fontSize: 14, lineHeight: 22 },
  counter: { marginTop: 3, alignSelf: 'flex-end' },
});

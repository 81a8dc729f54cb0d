import { StyleSheet, View } from 'react-native';

import { Colors } from '@/core/theme';
import type { PostTextField } from '@/posts/editorState';
import { BareInput } from '@/posts/inputs/BareInput';
import { useFieldText } from '@/posts/inputs/useFieldText';
import { Typography } from '@/ui/text/Typography';

import { useTextField } from './postFields';
import { getReviewLength, MIN_OWNER_REVIEW_LENGTH } from '../rules/reviews';

type Props = { field: PostTextField; label: string; placeholder: string; isHasMin?: boolean };

/** An input for a long text. With `isHasMin`, the text needs a minimum length, and a counter is visible. */
export function ReviewTextArea({ field, label, placeholder, isHasMin = false }: Props) {
  const stored = useTextField(field);
  // When a draft is restored, the input shows the text of the draft. With 'nonEmpty', it ignores an empty text.
  const [text, setText] = useFieldText(stored, 'nonEmpty');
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
          {`(${getReviewLength(stored.value)}/최소 ${MIN_OWNER_REVIEW_LENGTH}자)`}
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

/*
 * Turns the typed text into a list of complete addresses, one for each suggested domain, and hands
 * the pressed one to the parent. It keeps no state: each render splits the text and looks up the
 * domains again.
 */
import { Pressable, ScrollView, StyleSheet, View } from 'react-native';

import { Colors } from '@/core/theme';
import { keepFocusProps } from '@/ui/inputs/TextField';
import { Typography } from '@/ui/text/Typography';

import { splitEmail, suggestEmailDomains } from './emailDomains';

type Props = { typedText: string; onSelectEmail: (email: string) => void };

/** Suggests complete e-mail addresses while the user is typing one. */
export function EmailDomainSuggestion({ typedText, onSelectEmail }: Props) {
  const { localPart } = splitEmail(typedText);
  const domains = suggestEmailDomains(typedText);
  if (domains.length === 0) return null;
  return (
    <View {...keepFocusProps} style={styles.panel}>
      <ScrollView nestedScrollEnabled keyboardShouldPersistTaps="always" tabIndex={-1}>
        {domains.map((domain) => (
          <Pressable
            key={domain}
            role="button"
            tabIndex={-1}
            style={({ pressed }) => [styles.row, pressed && styles.pressed]}
            onPress={() => onSelectEmail(`${localPart}@${domain}`)}
          >
            <Typography.L14 numberOfLines={1} ellipsizeMode="middle" color={Colors.base.grey600}>
              <Typography.L14 isBold color={Colors.primary.red_kavrin}>
                {localPart}
              </Typography.L14>
              @{domain}
            </Typography.L14>
          </Pressable>
        ))}
      </ScrollView>
    </View>
  );
}

/**
 * The borders leave 198 of the 200 points, not quite four rows of 50. Longer lists scroll.
 */
const styles = StyleSheet.create({
  panel: {
    maxHeight: 200,
    borderWidth: 1,
    borderRadius: 4,
    borderColor: Colors.base.grey250,
    backgroundColor: Colors.base.white,
    boxShadow: '0 4px 12px rgba(0, 0, 0, 0.08)',
    overflow: 'hidden',
  },
  row: { height: 50, paddingHorizontal: 14, justifyContent: 'center' },
  pressed: { backgroundColor: Colors.base.grey100 },
});

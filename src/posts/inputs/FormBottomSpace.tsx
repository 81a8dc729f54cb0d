import type { RefObject } from 'react';
import { Keyboard, Pressable, StyleSheet } from 'react-native';

export type LastInputHandle = { focusAtEnd: () => void };
/** A form hands it to the text that stands at its end, if it has one. */
export type PostFormProps = { lastInputRef: RefObject<LastInputHandle | null> };

/** The white space under a form, which looks like a part of its last text. So a tap there goes on with that. */
export const FormBottomSpace = ({
  lastInputRef: lastText,
  minHeight,
}: PostFormProps & { minHeight?: number }) => (
  <Pressable
    accessible={false}
    tabIndex={-1}
    style={[styles.rest, { minHeight }]}
    onPress={() => (lastText.current ? lastText.current.focusAtEnd() : Keyboard.dismiss())}
  />
);

const styles = StyleSheet.create({ rest: { flexGrow: 1 } });

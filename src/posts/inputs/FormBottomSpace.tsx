import type { RefObject } from 'react';
import { Keyboard, Pressable, StyleSheet } from 'react-native';

export type LastInputHandle = { focusAtEnd: () => void };
/** If a form ends with a text input, it passes `lastInputRef` to that input. */
export type PostFormProps = { lastInputRef: RefObject<LastInputHandle | null> };

/** The empty space below a form. It looks like a part of the last text input, so a tap on it focuses that input. */
export const FormBottomSpace = ({ lastInputRef, minHeight }: PostFormProps & { minHeight?: number }) => (
  <Pressable
    accessible={false}
    tabIndex={-1}
    style={[styles.space, { minHeight }]}
    onPress={() => (lastInputRef.current ? lastInputRef.current.focusAtEnd() : Keyboard.dismiss())}
  />
);

const styles = StyleSheet.create({ space: { flexGrow: 1 } });

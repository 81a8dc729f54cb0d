import type { RefObject } from 'react';
import { Keyboard, Pressable, StyleSheet } from 'react-native';

export type LastText = { goOn: () => void };
/** A form hands it to the text that stands at its end, if it has one. */
export type FormProps = { lastText: RefObject<LastText | null> };

/** The white space under a form, which looks like a part of its last text. So a tap there goes on with that. */
export const RestOfForm = ({ lastText, minHeight }: FormProps & { minHeight?: number }) => (
  <Pressable
    accessible={false}
    tabIndex={-1}
    style={[styles.rest, { minHeight }]}
    onPress={() => (lastText.current ? lastText.current.goOn() : Keyboard.dismiss())}
  />
);

const styles = StyleSheet.create({ rest: { flexGrow: 1 } });

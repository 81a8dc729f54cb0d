import { TextInput } from 'react-native';

/** Whether the next key is meant for a text. */
export const hasFocusedField = () => TextInput.State.currentlyFocusedInput() !== null;
